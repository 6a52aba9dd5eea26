/*
 * Drives the rota, on-call and pause routes through signed-in browsers against a demo app started
 * anew for each test, and checks the effects both in what pages are told and in whom a call would
 * ring. The clock is faked and stands still until a test moves it, so times such as "12:30 pm" can
 * be written out. Most steps build on the ones before them within a test: a press of toggleOnline,
 * for example, means on or off depending on the state so far. Some tests reach into demo.state
 * directly, to set up what they need or to read what no page shows.
 */
import dayjs from "dayjs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { DashboardData } from "../../../src/js/common/records/cases/DashboardData";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import type { ScheduleEntry } from "../../../src/js/common/records/services/ScheduleEntry";
import { mondayOf } from "../../../src/js/common/utils/times/dates";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { isOffered } from "../../state/calls/bookableTimes";
import { followOnCall, specialistsOnCall } from "../../state/services/onCall";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

/**
 * Kept as text because they go into addresses and form fields; records answer with numbers, so
 * RESPIRATORY comes back as id 4.
 */
const DERMATOLOGY = "1";
const RESPIRATORY = "4";
const GASTROENTEROLOGY = "6";

/** A Wednesday. */
const [NOW, TODAY, TOMORROW] = ["2027-03-10T10:30", "2027-03-10", "2027-03-11"];

let demo: Demo;
let leila: Browser;
let jonas: Browser;

// Only Date is faked, so timers that the app or its requests wait for still run. The clock is set
// before startDemo, so that whatever the demo reads from it while starting falls on 10 March, too.
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(NOW) });
  demo = await startDemo();
  leila = await atWork("colleague", DERMATOLOGY);
  jonas = await atWork("roving", GASTROENTEROLOGY);
});
afterEach(async () => {
  vi.useRealTimers();
  await demo.app.close();
});

const atWork = (who: string, service: string) => demo.signedIn(who, `/specialist?id=${service}`);

/**
 * Moves the clock within TODAY only, backwards as well; tests that need another day set the system
 * time themselves.
 */
const clock = (time: string) => vi.setSystemTime(new Date(`${TODAY}T${time}`));

const userOf = async (browser: Browser) => (await browser.get("/user/current")).json as UserRecord;

/** The first names of those whom a call to the service rings. */
const rungAt = (service: string) =>
  specialistsOnCall(demo.state, demo.state.services.choose(service, "", "")).map(({ profile }) => profile.firstName);

/**
 * Begins at 10:00, half an hour before NOW, so that a time created without other fields is already
 * running and puts its owner on call at once.
 */
const slot = { dateFrom: TODAY, dateTo: TODAY, timeFrom: "10:00", timeTo: "12:00", hospitalDepartmentId: DERMATOLOGY };
/**
 * The test's own fields are spread last and so replace those of slot.
 */
const create = (browser: Browser, fields: Record<string, string> = {}) =>
  browser.post("/specialist/createSchedule", { ...slot, force: "true", ...fields });

/**
 * Asks for the whole week around a day, Monday to Sunday: for 2027-03-10 that is
 * from=2027-03-08-0000 and to=2027-03-14-2359.
 */
async function week(browser: Browser, of = TODAY): Promise<ScheduleEntry[]> {
  const monday = mondayOf(dayjs(of));
  const [from, to] = [monday, monday.add(6, "day")].map((day) => day.format("YYYY-MM-DD"));
  const { json } = await browser.get(`/specialist/listSchedules?from=${from}-0000&to=${to}-2359`);
  return json.schedule as ScheduleEntry[];
}

/**
 * Shortens an entry to the day of the month and its times, such as "11 13:00-18:00", which is
 * enough as long as a test stays within one week.
 */
const times = (slots: ScheduleEntry[]) =>
  slots.map(({ startDate, timeFrom, timeTo }) => `${startDate.slice(-2)} ${timeFrom}-${timeTo}`);

test("a time on the rota puts its owner on call until its end, and their pages hear of both", async () => {
  const pushed: unknown[] = [];
  demo.state.topics.subscribe(userTopic(demoPerson(demo.state, "colleague").id), ({ type }) => pushed.push(type));
  expect([(await userOf(leila)).status, rungAt(DERMATOLOGY)]).toEqual(["Offline", ["Samuel"]]);

  // The two times meet at 12:00 and count as one stretch, hence "12:30 pm" below and not 12:00.
  // Each creation pushes "settings" once, also the second, which only makes the stretch longer.
  await create(leila);
  await create(leila, { timeFrom: "12:00", timeTo: "12:30" });
  expect(await userOf(leila)).toMatchObject({ status: "Online", onlineTill: "12:30 pm" });
  expect(rungAt(DERMATOLOGY)).toEqual(["Samuel", "Leila"]);
  expect(pushed).toEqual(["settings", "settings"]);

  // At 12:00 the second time takes over from the first, so nothing changes and nothing is pushed.
  // The end itself no longer counts: at 12:30 sharp she is off call, and the third push has come.
  clock("12:00");
  followOnCall(demo.state);
  expect([(await userOf(leila)).status, pushed.length]).toEqual(["Online", 2]);
  clock("12:30");
  followOnCall(demo.state);
  expect([(await userOf(leila)).status, pushed.length]).toEqual(["Offline", 3]);
  expect(rungAt(DERMATOLOGY)).toEqual(["Samuel"]);
});

test("whoever leaves a time on their rota stays off call to its end, and comes back with the next", async () => {
  await create(leila);
  // "0:00" as an end means the midnight that closes the day, shown as "midnight" further down.
  await create(leila, { timeFrom: "15:00", timeTo: "0:00" });
  const toggle = async () => {
    await leila.post("/specialist/toggleOnline", { isApp: "false" });
    return (await userOf(leila)).onlineTill;
  };
  // The awaits in the list run one after another, so these are three presses in turn: off call,
  // back for the rest of the time on the rota, and off again.
  expect([await toggle(), await toggle(), await toggle()]).toEqual([undefined, "12:00 pm", undefined]);
  // The first time is over and the next begins at 15:00. A press now puts her on call by hand for
  // twelve hours, from 12:30 to 00:30 on the 11th, which reaches past the rota's end at midnight.
  clock("12:30");
  expect((await userOf(leila)).status).toBe("Offline");
  // Outside the rota, too; the time by hand runs into the one on the rota.
  expect(await toggle()).toBe("12:30 am on Thu 11 Mar");
  // She leaves the time by hand before 15:00, so the time on the rota that starts then has not
  // been left and puts her on call by itself.
  expect(await toggle()).toBeUndefined();
  clock("15:00");
  expect(await userOf(leila)).toMatchObject({ status: "Online", onlineTill: "midnight" });
});

test("a holiday at one service, with a duty there, keeps nobody from going on call for the others", async () => {
  // The times at the two services overlap from 11:00 to 12:00 and from 14:00 to 15:00; these are
  // no clash, since each is for another service.
  await create(jonas, { hospitalDepartmentId: RESPIRATORY, timeTo: "23:59" });
  await create(jonas, { hospitalDepartmentId: GASTROENTEROLOGY, timeFrom: "11:00" });
  await create(jonas, { hospitalDepartmentId: GASTROENTEROLOGY, timeFrom: "14:00", timeTo: "15:00" });
  const holidays = [{ startDate: TODAY, endDate: TODAY }];
  // Set directly in the state. The holiday holds for Respiratory alone and outweighs the duty
  // there, which is why the second value stays false throughout the test.
  demo.state.memberships.change(demoPerson(demo.state, "roving"), SERVICES.respiratory, { roles: { holidays } });
  const rungJonas = () => [GASTROENTEROLOGY, RESPIRATORY].map((service) => rungAt(service).includes("Jonas"));
  const toggle = async () => {
    await jonas.post("/specialist/toggleOnline");
    return rungJonas();
  };
  expect(rungJonas()).toEqual([false, false]);
  // At 10:30 he has no duty at Gastroenterology yet, so this press puts him on call by hand until
  // 10:30 pm, and the next one takes him off again.
  expect(await toggle()).toEqual([true, false]);
  expect(await userOf(jonas)).toMatchObject({ status: "Online", onlineTill: "10:30 pm" });
  expect(await toggle()).toEqual([false, false]);
  // Leaving call holds only until the next time on the rota begins. The duty at 11:00 brings him
  // back; once he leaves that as well, the one at 14:00 does so again.
  clock("11:00");
  expect(rungJonas(), "with the next duty").toEqual([true, false]);
  expect(await toggle()).toEqual([false, false]);
  clock("14:00");
  expect(rungJonas(), "with the one after that").toEqual([true, false]);
});

test("who pauses is not rung for that service, until the pause ends", async () => {
  await jonas.post("/specialist/toggleOnline");
  // An empty departmentId pauses every service he works for. Only a pause of 1440 minutes is sent
  // as a long one.
  const pause = (minutes: number, departmentId = "") =>
    jonas.post("/specialist/pauseSchedule", {
      minutes: String(minutes),
      departmentId,
      isLongPause: String(minutes === 1440),
    });
  const rungJonas = () => [GASTROENTEROLOGY, RESPIRATORY].map((service) => rungAt(service).includes("Jonas"));

  await pause(1440, RESPIRATORY);
  expect(rungJonas()).toEqual([true, false]);
  // A long pause lasts to the end of the day and not for its 1440 minutes: begun at 10:30 on the
  // 10th, it ends that night and not at 10:30 on the 11th.
  expect((await userOf(jonas)).pauses).toEqual([{ id: 4, till: dayjs().endOf("day").valueOf() }]);
  // The short pause covers both services but does not shorten the long one: when it ends,
  // Respiratory is still paused. The moment till itself no longer belongs to the pause.
  await pause(20);
  const till = Date.now() + 20 * 60_000;
  expect([rungJonas(), (await userOf(jonas)).pausedTill]).toEqual([[false, false], till]);
  vi.setSystemTime(till);
  expect(rungJonas(), "after a short break from both").toEqual([true, false]);
  // Zero minutes end a pause. Without a service this clears all of them, the long one included.
  await pause(0);
  expect([rungJonas(), (await userOf(jonas)).pauses]).toEqual([[true, true], []]);

  await pause(20);
  // Ends the pause at one service only. As he can be rung again somewhere, pausedTill, which was
  // there while both were paused, is gone.
  await pause(0, GASTROENTEROLOGY);
  expect(rungJonas()).toEqual([true, false]);
  expect(await userOf(jonas)).not.toHaveProperty("pausedTill");

  await pause(1440, RESPIRATORY);
  await pause(20);
  // Two presses leave him on call as before, but going on call anew has ended the short pause. The
  // long one at Respiratory outlasts it.
  for (const _press of ["off call", "on call"]) await jonas.post("/specialist/toggleOnline");
  expect(rungJonas(), "on call anew, they are back from the short break alone").toEqual([true, false]);
  // He does not work for Dermatology, so that pause is forbidden; the minus sign fails the route's
  // check for digits.
  expect((await pause(20, DERMATOLOGY)).status).toBe(403);
  expect((await pause(-1)).status).toBe(400);
});

test("first on call is taken from the colleague, who hears of it", async () => {
  const dev = await atWork("oncall", GASTROENTEROLOGY);
  const data = async (browser: Browser) =>
    (await browser.get("/api/specialist/dashboardData?additionInfo=true")).json as DashboardData;
  expect(await data(jonas)).toMatchObject({ canManageRoster: true, canClaimFirstOnCall: true });
  expect(await data(leila)).toMatchObject({ canManageRoster: true, canClaimFirstOnCall: false });
  const holders = async () => [(await userOf(dev)).isFirstOnCall, (await userOf(jonas)).isFirstOnCall];
  expect(await holders()).toEqual([true, false]);

  // Subscribed before Jonas goes on call, so the single message counted below also shows that Dev
  // hears nothing of that step, only of losing first place.
  const heard = vi.fn();
  demo.state.topics.subscribe(userTopic(demoPerson(demo.state, "oncall").id), heard);
  await jonas.post("/specialist/toggleOnline");
  // Whoever is first on call is rung first, so the order of names turns round with the holder.
  expect(rungAt(GASTROENTEROLOGY)).toEqual(["Dev", "Jonas"]);
  await jonas.post("/specialist/goFirstOnCall");
  expect([await holders(), rungAt(GASTROENTEROLOGY)]).toEqual([
    [false, true],
    ["Jonas", "Dev"],
  ]);
  expect(heard).toHaveBeenCalledOnce();
  expect((await leila.post("/specialist/goFirstOnCall")).status).toBe(403);
});

test("a clash is refused, and overwritten by the same request within a minute", async () => {
  // Overlaps the time that Leila already has on Thursday, 13:00 to 18:00, by one hour.
  const other = { dateFrom: TOMORROW, dateTo: TOMORROW, timeFrom: "17:00", timeTo: "19:00" };
  const onThursday = async () => times(await week(leila)).filter((time) => time.startsWith("11"));
  const message = "You are on call at these times already: Thu 11 Mar 13:00 to 18:00.";
  expect((await create(leila, other)).json).toEqual({ success: false, message });
  // An end at 20:00 makes this another request, so the refusal of the one before does not count as
  // its warning.
  expect((await create(leila, { ...other, timeTo: "20:00" })).json.success, "another one").toBe(false);
  // Exactly a minute later is too late already. That refusal starts a new minute, though, and as
  // the clock stands still, the same request goes through at the next attempt.
  vi.setSystemTime(Date.now() + 60_000);
  expect((await create(leila, { ...other, timeTo: "20:00" })).json.success, "too late").toBe(false);
  expect(await onThursday()).toEqual(["11 13:00-18:00"]);
  expect((await create(leila, { ...other, timeTo: "20:00" })).json).toEqual({ success: true });
  // Overwriting removes the whole time that clashes, not just the shared hour: nothing of 13:00 to
  // 17:00 is left.
  expect(await onThursday()).toEqual(["11 17:00-20:00"]);
});

// Minutes count from midnight. The times on the rota are 11:00–12:05 and 12:05–12:30: 720 to 735
// is 12:00–12:15 and runs across both, 725 starts at 12:05 and so off the quarter, and 765 is
// 12:45, after the end.
test.each([
  ["where two times of the rota meet", 720, 735, true],
  ["off the quarter hours", 725, 740, false],
  ["beyond the end", 735, 765, false],
])("a booking %s", async (_where, from, to, isPossible) => {
  await create(leila, { timeFrom: "11:00", timeTo: "12:05" });
  await create(leila, { timeFrom: "12:05", timeTo: "12:30" });
  const choice = demo.state.services.choose(DERMATOLOGY, "", "");
  const owner = demoPerson(demo.state, "colleague");
  expect(isOffered(demo.state, owner, choice, { date: TODAY, from, to })).toBe(isPossible);
});

// Expected is either the list of added times or the status of the refusal. A time past midnight is
// split into one entry per day. In the weekday case Wednesday the 10th falls away, since 6:00 to
// 7:00 is over at 10:30, and only Thursday the 11th is left.
test.each([
  ["to midnight", { timeFrom: "22:00", timeTo: "0:00" }, ["10 22:00-00:00"]],
  ["into the next day", { timeFrom: "22:00", timeTo: "1:30" }, ["10 22:00-00:00", "11 00:00-01:30"]],
  [
    "on some weekdays, from the next one on",
    { timeFrom: "6:00", timeTo: "7:00", dateTo: "2027-03-14", "days[0]": "Weds", "days[1]": "Thurs" },
    ["11 06:00-07:00"],
  ],
  ["that are over", { timeFrom: "6:00", timeTo: "7:00" }, 400],
  ["without an end", { timeFrom: "11:00", timeTo: "11:00" }, 400],
  ["of no date", { dateFrom: "2027-02-30" }, 400],
  ["for years", { dateTo: "2030-01-01" }, 400],
  ["of another service", { hospitalDepartmentId: "2" }, 403],
])("times %s", async (_what, fields, expected) => {
  // Leila's week holds times from the start, so only what the request added is compared.
  const before = times(await week(leila));
  const { status } = await create(leila, fields);
  const added = times(await week(leila)).filter((time) => !before.includes(time));
  expect(status === 200 ? added : status).toEqual(expected);
});

test("a series is removed as a whole or by the day, and a time is moved and copied", async () => {
  // 5 April 2027 is a Monday, so the range of seven days gives three entries, which form one
  // series.
  const days = { "days[0]": "Mon", "days[1]": "Tues", "days[2]": "Weds" };
  const about = { dateFrom: "2027-04-05", dateTo: "2027-04-11", timeFrom: "9:00", timeTo: "10:00" };
  await create(jonas, { ...about, ...days, hospitalDepartmentId: GASTROENTEROLOGY });
  const april = async () => times(await week(jonas, "2027-04-07"));
  const [monday, tuesday, wednesday] = (await week(jonas, "2027-04-07")).map(({ id }) => String(id));
  expect(await april()).toEqual(["05 09:00-10:00", "06 09:00-10:00", "07 09:00-10:00"]);

  // A filled time field removes this one day; without it, as for Wednesday below, the series goes.
  await jonas.post(`/specialist/removeSchedule/${monday}`, { id: monday ?? "", time: String(Date.now()) });
  // 1380 and 1440 are minutes from midnight, 23:00 and 24:00; the latter is shown as 00:00.
  await jonas.post("/specialist/updateSchedule", { id: tuesday ?? "", startTime: "1380", endTime: "1440" });
  expect(await april()).toEqual(["06 23:00-00:00", "07 09:00-10:00"]);

  // Sent twice to show that a second copy adds nothing: each of the other services gets one.
  for (const _twice of [1, 2]) await jonas.post("/specialist/syncScheduleToAllService", { id: tuesday ?? "" });
  // Removes the rest of the series, including Tuesday's entry at service 6, although that has been
  // moved. The copies at services 4 and 7 do not belong to the series and stay.
  await jonas.post(`/specialist/removeSchedule/${wednesday}`, { id: wednesday ?? "" });
  const copies = await week(jonas, "2027-04-07");
  expect(copies.map(({ hospitalDepartmentId }) => hospitalDepartmentId)).toEqual([4, 7]);
  expect(times(copies)).toEqual(["06 23:00-00:00", "06 23:00-00:00"]);
});

test("a service that keeps its rota itself lets nobody change it", async () => {
  const ines = await atWork("smartcard", "2");
  const [first] = await week(ines);
  expect((await userOf(ines)).user.hospitalDepartments).toEqual([{ id: 2, name: "Cardiology" }]);
  const change = { id: String(first?.id), startTime: "0", endTime: "60" };
  expect((await ines.post("/specialist/updateSchedule", change)).status).toBe(403);
  expect((await ines.post(`/specialist/removeSchedule/${first?.id}`)).status).toBe(403);
  expect((await leila.post(`/specialist/removeSchedule/${first?.id}`)).status, "somebody else's").toBe(403);
  // Also shows that there was an entry to begin with: in an empty week first would be undefined,
  // which an empty list does not contain.
  expect(await week(ines)).toContainEqual(first);
});

test("the dashboard shows the week that is asked for, and the rota its service's hours", async () => {
  // The week is asked for as DD/MM/YYYY but answered with keys as YYYY/MM/DD. A missing rota and
  // one without dates both come out as {}.
  const rota = async (monday: string) => {
    const { json } = await leila.get(`/api/specialist/dashboardData?additionInfo=true&availabilityWeek=${monday}`);
    return (json as DashboardData).rota?.dates ?? {};
  };
  const shown = await rota("08/03/2027");
  expect(Object.keys(shown)).toEqual(
    [8, 9, 10, 11, 12, 13, 14].map((day) => `2027/03/${String(day).padStart(2, "0")}`),
  );
  expect([shown["2027/03/10"], shown["2027/03/11"]]).toEqual([[], [{ from: "13:00", to: "18:00" }]]);
  expect(await rota("03/05/2027")).toEqual({});

  const ines = await atWork("smartcard", "2");
  const { json } = await ines.get(`/specialist/listSchedules?from=${TODAY}-0000&to=${TODAY}-2359`);
  // 540 and 1020 minutes are 9:00 and 17:00. The two empty objects match whatever the entries
  // hold, but there have to be exactly two.
  expect(json).toMatchObject({ workingHourFromMins: 540, workingHourToMins: 1020, workingHours: [{}, {}] });
});

test("a call is offered while somebody answers, a call-back when somebody will within the time that it waits", async () => {
  // Signs in at each call, so the answer belongs to the clock and the person of that moment. The
  // values are call, call-back and text, in this order.
  const offered = async (who: string, specialityId = GASTROENTEROLOGY) => {
    const { json } = await (await demo.signedIn(who)).post("/consultation/availability", { specialityId });
    return [json.callAvailable, json.callbackAvailable, json.textAvailable];
  };
  const at = async (time: string, who = "referrer") => {
    vi.setSystemTime(new Date(`${TOMORROW}T${time}`));
    return offered(who);
  };
  // The readings lie on both sides of two borders: a call-back becomes possible between 06:39 and
  // 06:41, a call by 07:01. Text does not depend on anybody being there.
  expect(await at("06:39")).toEqual([false, false, true]);
  expect(await at("06:41")).toEqual([false, true, true]);
  expect(await at("07:01")).toEqual([true, true, true]);
  // Barring Dev takes away call and call-back at once, so nobody else was there to answer.
  demoPerson(demo.state, "oncall").barred = "accountDisabled";
  expect(await at("07:01")).toEqual([false, false, true]);

  vi.setSystemTime(new Date("2027-03-20T03:00"));
  expect(await offered("referrer", DERMATOLOGY), "where newcomers begin").toEqual([true, true, true]);

  // The only one who answers for the children's doctors by night is a GP, too.
  clock("20:00");
  // The partner is the GP who would answer, and nobody is offered a call to themselves; the
  // referrer, asking at the same moment, is.
  expect([await offered("referrer", "3"), await offered("partner", "3")]).toEqual([
    [true, false, true],
    [false, false, true],
  ]);
});
