/*
 * Runs the rota's actions against a stubbed server and checks the requests, the store, the address
 * and what the specialist is told. Tests begin with openRota, which shows the week of 6 March 2024
 * with one slot and so accounts for the first list request. They then replace entries in its
 * answers, so that a later request finds a changed rota, a failure or a promise that is still
 * open. Much of this concerns answers that are lost or come late, where the page must find out
 * what the server really did.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { NOT_COMPLETED } from "../../common/actions/attempt";
import { failure, laterAnswer } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import type { ScheduleEntry } from "../../common/records/services/ScheduleEntry";
import { loadOf } from "../../common/reducers/loads";
import type { DeferredAction } from "../../common/utils/store/buildActions";
import { BootstrapActions } from "./BootstrapActions";
import { startSpecialist } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";
import { SpecialistDashboardActions } from "./SpecialistDashboardActions";
import { SpecialistScheduleActions } from "./SpecialistScheduleActions";

/**
 * Vitest lifts vi.mock above the imports, so the mock has to be made in vi.hoisted to exist when
 * the factory runs.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../../common/actions/notify", () => ({ notify }));

const {
  FetchNextWeekSchedules,
  FetchSchedules,
  GoOnline,
  PauseSchedule,
  RemoveSchedule,
  ShowScheduleForm,
  SubmitSchedule,
  SyncSchedule,
  UpdateSchedule,
} = SpecialistScheduleActions.Actions;

const CREATE = "post /specialist/createSchedule";
const TOGGLE = "post /specialist/toggleOnline";
const UPDATE = "post /specialist/updateSchedule";
const LIST = "get /specialist/listSchedules";

/**
 * The daily minutes count from midnight: 540 is 9 × 60 and 720 is 12 × 60.
 */
const SLOT: ScheduleEntry = {
  id: 7,
  startDate: "2024-03-05",
  endDate: "2024-03-05",
  timeFrom: "09:00",
  timeTo: "12:00",
  dailyMinutesFrom: 540,
  dailyMinutesTo: 720,
};

/**
 * In minutes this is 540 to 660, so it lies within SLOT; the test of a missing answer looks for
 * those numbers.
 */
const NEW_SLOT = { dateFrom: "2024-03-05", dateTo: "2024-03-05", timeFrom: "9:00", timeTo: "11:00" };

function refusal(message: string) {
  return Object.assign(failure(400), { response: { status: 400, data: { message } } });
}

/**
 * Each call starts with an empty map, so a test finds nothing that an earlier one kept. A name
 * that was not set gives null, as in a browser.
 */
function stubSession(): void {
  const kept = new Map<string, string>();
  const setItem = (name: string, text: string) => kept.set(name, text);
  vi.stubGlobal("sessionStorage", { getItem: (name: string) => kept.get(name) ?? null, setItem });
}

/** The rota of one week on the screen. */
async function openRota(given: Record<string, unknown> = {}) {
  // Tests write to this object after the page has started, and later requests are answered with
  // what it holds by then.
  const answers: Record<string, unknown> = {
    [LIST]: { schedule: [SLOT] },
    "get /user/current": failure(500),
    ...given,
  };
  const page = startSpecialist(answers);
  stubSession();
  // A week that loads without an error ends by dispatching this action; here it does nothing,
  // which leaves the live call to the tests that set one.
  vi.spyOn(LiveCallActions.Actions, "RefreshLiveCall").mockReturnValue(async () => {});
  await page.dispatch(FetchSchedules({ period: "day", weekOf: "2024-03-06" }));
  const rota = () => page.getState().get("schedules");
  const view = () => page.getState().get("ui").get("view");
  const asked = () => page.requests.map(([name]) => name);
  return { ...page, answers, rota, view, asked, start: () => rota().getIn(["schedules", 0, "dailyMinutesFrom"]) };
}

test("the week of a day comes to the screen; the address of another week does not keep it", async () => {
  const { dispatch, location, requests, rota, view } = await openRota();
  // 6 March 2024 is a Wednesday, and the day view still asks for its whole week, Monday to Sunday.
  expect(requests).toEqual([[LIST, { from: "2024-03-04-0000", to: "2024-03-10-2359" }]]);
  expect(view()).toBe("schedules");
  expect(location.hash).toBe("#/schedules/day/2024-03-06");

  await dispatch(FetchNextWeekSchedules());
  expect(requests[1]).toEqual([LIST, { from: "2024-03-11-0000", to: "2024-03-17-2359" }]);
  // Only the day view has its date in the address. The neighbouring week goes by the period "any",
  // so its date is found in the store alone.
  expect(location.hash).toBe("#/schedules/any");
  expect(rota().get("weekOf")).toBe("2024-03-11-2359");
});

test("a rota that was left open over a weekend shows the duties of the new week, and nothing else gives way to it", async () => {
  // Only Date is faked, so real timers go on running. The clock stands on a Friday at 17:00, and
  // the later change takes it to Monday morning.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2024, 2, 8, 17) });
  onTestFinished(() => void vi.useRealTimers());
  vi.spyOn(SpecialistDashboardActions.Actions, "FetchSpecialistAllData").mockReturnValue(async () => {});
  const { answers, asked, dispatch, requests, rota, view } = await openRota();
  // Without a date, "thisweek" is worked out from the clock at each load, so the same request
  // means 11 to 17 March once the weekend is over.
  await dispatch(FetchSchedules({ period: "thisweek", weekOf: null }));
  vi.setSystemTime(new Date(2024, 2, 11, 8));
  answers[LIST] = { schedule: [{ ...SLOT, id: 8, startDate: "2024-03-11" }] };
  await dispatch(BootstrapActions.Actions.CatchUp());
  expect(requests.findLast(([name]) => name === LIST)?.[1]).toEqual({ from: "2024-03-11-0000", to: "2024-03-17-2359" });
  expect(rota().getIn(["schedules", 0, "id"])).toBe(8);

  // Counted before the view changes, so that a list request made from the dashboard would show as
  // a difference.
  const before = asked().filter((name) => name === LIST).length;
  await dispatch(UIActions.Actions.SetCurrentView("dashboard"));
  await dispatch(BootstrapActions.Actions.CatchUp());
  expect([view(), asked().filter((name) => name === LIST).length]).toEqual(["dashboard", before]);
});

test.each<[string, string, DeferredAction<unknown>]>([
  ["a week", LIST, FetchNextWeekSchedules()],
  ["a removal", "post /specialist/removeSchedule/7", RemoveSchedule({ id: 7 })],
])("a case that comes while %s is on its way keeps the screen", async (_what, address, action) => {
  const late = laterAnswer();
  const { answers, dispatch, getState, asked, view } = await openRota();
  // The request stays open until late is given, which leaves room for the case to come in between.
  answers[address] = late.answer;
  const work = dispatch(action);
  await dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call: { id: 5, type: "CALL", status: "ASSIGNED" } }));
  late.give({ schedule: [] });
  await work;
  expect(view()).toBe("call");
  expect(getState().get("livecall").get("livecall")).toBe(true);
  // Opening the rota made one list request. The step to the next week adds a second; after the
  // removal the rota no longer has the screen, so the refresh asks for nothing.
  expect(asked().filter((name) => name === LIST)).toHaveLength(address === LIST ? 2 : 1);
});

test.each([
  ["fails", failure(500), NOT_COMPLETED],
  ["refuses it", refusal("This time is over."), "This time is over."],
  ["can't be reached any more", failure(), NOT_COMPLETED],
])("a slot moves at once, and back when the server %s", async (_how, error, alert) => {
  const late = laterAnswer();
  // It rejects only after late is given, so the slot can be looked at while its move is still
  // undecided.
  const refused = late.answer.then(() => Promise.reject(error));
  const { answers, asked, dispatch, getState, start } = await openRota({ [UPDATE]: refused });
  const moving = dispatch(UpdateSchedule({ id: "7", startTime: 600, endTime: 780 }));
  // Nothing is awaited before this check: the new start must be in the store as soon as dispatch
  // returns.
  expect(start()).toBe(600);
  // The handler reads the week before it sends the update, so the list may start failing only
  // after the update has gone out. From then on the refetch can't restore the slot, and 540 has to
  // come from the handler itself.
  await vi.waitFor(() => expect(asked()).toContain(UPDATE));
  answers[LIST] = error;
  late.give(null);
  await moving;
  expect(start()).toBe(540);
  expect(getState().get("ui").get("busy")).toBe(false);
  expect(getState().get("ui").get("showErrorMessage")).toBe(alert);
});

// The page knew 540 to 720 and the specialist pulled the end to 780. The server has 480 as the
// start by now; as the start was not pulled, 480 is sent with the new end.
test("a slot that is pulled at one end keeps the other where a manager has put it", async () => {
  const { answers, dispatch, requests } = await openRota({ [UPDATE]: { success: true } });
  answers[LIST] = { schedule: [{ ...SLOT, dailyMinutesFrom: 480 }] };
  await dispatch(UpdateSchedule({ id: "7", startTime: 540, endTime: 780 }));
  expect(requests).toContainEqual([UPDATE, { id: "7", startTime: 480, endTime: 780 }]);
});

/** The server takes the same slot, sent again within a minute, for consent. */
test("a slot overwrites others only once the specialist agrees, however often it is sent", async () => {
  const clash = { success: false, message: "It overlaps with others." };
  const results = [clash, clash, { success: true }];
  const { dispatch, requests, rota } = await openRota({ [CREATE]: () => results.shift() });
  const agree = vi.fn().mockReturnValue(false);
  vi.stubGlobal("window", Object.assign(window, { confirm: agree }));
  const sent = () => requests.filter(([name]) => name === CREATE).map(([, fields]) => fields);
  dispatch(ShowScheduleForm());

  await dispatch(SubmitSchedule(NEW_SLOT));
  // A declined slot is not followed by a refetch, so its clash is still known: the question comes
  // before anything is sent, and the count of requests stays at one.
  await dispatch(SubmitSchedule(NEW_SLOT));
  const question = "It overlaps with others. Would you like to overwrite them?";
  expect(agree.mock.calls).toEqual([[question], [question]]);
  expect(sent()).toHaveLength(1);
  expect(rota().get("showScheduleForm")).toBe(true);

  agree.mockReturnValue(true);
  await dispatch(SubmitSchedule(NEW_SLOT));
  // Two questions were declined before. This submit asks once before it sends and once more when
  // the server reports the clash again, which makes four; its two requests and the very first make
  // three.
  expect(agree, "the server asks again, too").toHaveBeenCalledTimes(4);
  expect(rota().get("showScheduleForm")).toBe(false);
  expect(sent()).toEqual(Array(3).fill({ ...NEW_SLOT, force: true, fromMyRota: true }));
  expect(requests.at(-1)?.[0], "the rota shows the new slot").toBe(LIST);
});

test("after a lost answer, and once the rota has changed, a slot is not sent again unasked", async () => {
  const clash = { success: false, message: "It overlaps with others." };
  const results = [failure(502), clash];
  const { dispatch, asked } = await openRota({
    [CREATE]: () => results.shift(),
    "post /specialist/removeSchedule/7": { success: true },
  });
  const agree = vi.fn().mockReturnValue(false);
  vi.stubGlobal("window", Object.assign(window, { confirm: agree }));
  const unknown = "This time may lie over others. Would you like to overwrite them?";

  await dispatch(SubmitSchedule(NEW_SLOT));
  // A 502 doesn't tell whether the slot was made, so the rota is read again, and the next submit
  // asks before it sends.
  expect(asked().at(-1), "it may have been made").toBe(LIST);
  await dispatch(SubmitSchedule(NEW_SLOT));
  expect(agree.mock.calls).toEqual([[unknown]]);

  // Agrees to one question only: the request goes out, and the clash that comes back meets the
  // false that stands for all later questions.
  agree.mockReturnValueOnce(true);
  await dispatch(SubmitSchedule(NEW_SLOT));
  expect(agree).toHaveBeenLastCalledWith("It overlaps with others. Would you like to overwrite them?");
  // The removal changes the rota, so the clash known until now is outdated and the next question
  // is the general one again. That one is declined, which leaves two create requests in all.
  await dispatch(RemoveSchedule({ id: 7 }));
  await dispatch(SubmitSchedule(NEW_SLOT));
  expect(agree).toHaveBeenLastCalledWith(unknown);
  expect(asked().filter((name) => name === CREATE)).toHaveLength(2);
});

// The rota has 540 to 660 in both cases, as the new slot does. With no service on either side it
// counts as saved and the form closes; an entry of service 31 is no match for a slot without one.
test.each([
  ["a time that the rota has by now", undefined, false, null],
  ["a time that the rota has for another service", 31, true, NOT_COMPLETED],
])("without an answer, %s is looked for", async (_what, hospitalDepartmentId, isOpen, alert) => {
  const { answers, dispatch, getState, rota } = await openRota({ [CREATE]: failure() });
  answers[LIST] = { schedule: [{ ...SLOT, dailyMinutesTo: 660, hospitalDepartmentId }] };
  dispatch(ShowScheduleForm());
  await dispatch(SubmitSchedule(NEW_SLOT));
  expect(rota().get("showScheduleForm")).toBe(isOpen);
  expect(getState().get("ui").get("showErrorMessage")).toBe(alert);
});

test.each([
  ["removal", "post /specialist/removeSchedule/7", RemoveSchedule({ id: 7 })],
  ["copy", "post /specialist/syncScheduleToAllService", SyncSchedule({ id: 7 })],
])("a %s that was not confirmed may have taken place: the rota is read anew", async (_what, address, action) => {
  const { answers, dispatch, rota } = await openRota({ [address]: failure(502) });
  // The emptied list can reach the store only through a new read, so a size of 0 proves that one
  // took place after the failure.
  answers[LIST] = { schedule: [] };
  await dispatch(action);
  expect(rota().get("schedules")?.size).toBe(0);
});

test("a week that can't be fetched says so in its place, and can be asked for again", async () => {
  const { answers, dispatch, getState, rota, view } = await openRota();
  const shown = () => [view(), loadOf(getState(), "rota"), rota().get("period"), rota().get("schedules")?.size];
  answers[LIST] = failure(500);
  await dispatch(FetchSchedules({ period: "thisweek", weekOf: null }));
  // The new period is taken over although its fetch failed, and the list is empty, so slots of the
  // former week don't stand under it.
  expect(shown()).toEqual(["schedules", "failed", "thisweek", 0]);
  answers[LIST] = { schedule: [SLOT] };
  await dispatch(FetchSchedules({ period: "thisweek", weekOf: null }));
  expect(shown()).toEqual(["schedules", "loaded", "thisweek", 1]);
});

// 1440 minutes are a whole day and read as "today"; 0 ends a pause, which is not announced.
test.each([
  [{ minutes: 20 }, "You will not receive calls for the next 20 minutes."],
  [
    { minutes: 1440, departmentId: 31, departmentName: "Cardiology" },
    "You will not receive calls for Cardiology today.",
  ],
  [{ minutes: 0, departmentId: 31 }, undefined],
])("a pause %j is announced once the server has it", async (pause, text) => {
  const answers = [failure(500), { success: true }];
  const { dispatch } = await openRota({ "post /specialist/pauseSchedule": () => answers.shift() });
  // The mock is shared by all tests here, so calls from earlier ones have to go before they are
  // counted.
  notify.mockClear();
  await dispatch(PauseSchedule(pause));
  expect(notify).not.toHaveBeenCalled();
  await dispatch(PauseSchedule(pause));
  expect(notify.mock.calls).toEqual(text ? [["info", text, { seconds: 5 }]] : []);
});

// The page knows no status yet, so each press asks to go on call. In the third case the answer is
// lost, but the next look finds "Online", so nothing is sent again: a second toggle would switch
// it off.
test.each([
  { what: "is sent", statuses: ["Offline", "Online"], answer: {}, sent: 1, shown: "Online" },
  { what: "that came from an older page is not sent", statuses: ["Online"], answer: {}, sent: 0, shown: "Online" },
  { what: "whose answer is lost", statuses: ["Offline", "Online"], answer: failure(), sent: 1, shown: "Online" },
  { what: "that got lost itself", statuses: ["Offline"], answer: failure(), sent: 1, shown: "Offline", isTold: true },
  { what: "on a holiday", statuses: ["Offline"], answer: refusal("Not today."), sent: 1, alert: "Not today." },
])("a specialist goes on call and never off it by that: a press $what", async (given) => {
  const statuses = [...given.statuses];
  const { dispatch, getState, asked } = await openRota({
    "get /user/current": () => ({ user: { id: 9 }, status: statuses.length > 1 ? statuses.shift() : statuses[0] }),
    [TOGGLE]: given.answer,
  });
  notify.mockClear();
  await dispatch(GoOnline());
  expect(asked().filter((name) => name === TOGGLE)).toHaveLength(given.sent);
  // The refusal ends the work before the user is read, so the status remains undefined, as does
  // the value that this case leaves out.
  expect(getState().getIn(["user", "status"])).toBe(given.shown);
  expect(getState().get("ui").get("showErrorMessage")).toBe(given.alert ?? null);
  expect(notify).toHaveBeenCalledTimes(given.isTold ? 1 : 0);
});
