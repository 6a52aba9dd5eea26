/*
 * Tests what happens to duties and call orders when the server refuses, an answer is lost or a
 * colleague has changed something meanwhile. Answers come from a table of addresses, where a
 * function can change its answer from one request to the next. The checks look at the requests
 * that were sent, the alert and the roster in the store. A failure without a status stands for a
 * lost answer, after which the server may or may not have made the change.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { RosterEntry } from "../../../common/records/services/RosterEntry";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { ADDRESS, CARDIOLOGY, entryOf, startManager } from "../fixture";
import { ServiceActions } from ".";

const {
  BulkCreateSchedules,
  ConfigureSpecialistOrdering,
  CreateSchedule,
  DeleteSchedule,
  FetchedRoster,
  FetchedService,
  SaveSpecialistOrdering,
  UpdateRosterParams,
  UpdateSchedule,
  UpdateServiceFirstOnCall,
} = ServiceActions.Actions;

const CREATE = "post /specialist/createSchedule";
const ORDER = `postJson ${ADDRESS}/rosters/ordering`;
const FIRST = `post ${ADDRESS}/roles/51/firstOnCall`;
const SERVICE = `get ${ADDRESS}`;
const TODAY = ukTime().format("DD-MM-YYYY");
/**
 * Today serves as both start and end, as no test here sets a period. A selected day is appended to
 * this address.
 */
const ROSTER = `${SERVICE}/rosters/${TODAY}/${TODAY}`;

const DUTY = {
  specialistId: 5,
  dateFrom: "2024-03-08",
  dateTo: "2024-03-08",
  timeFrom: "09:00",
  timeTo: "17:00",
  hospitalDepartmentId: 31,
};

/**
 * Besides the manager, this provides a browser dialog that refuses until a test says otherwise,
 * and a session storage that starts empty for each test.
 */
function open(answers: Record<string, unknown>) {
  const manager = startManager({ [SERVICE]: { department: CARDIOLOGY }, [`${ROSTER}/09-03-2024`]: [], ...answers });
  const agree = vi.fn().mockReturnValue(false);
  vi.stubGlobal("window", Object.assign(window, { confirm: agree }));
  const kept = new Map<string, string>();
  vi.stubGlobal("sessionStorage", {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => kept.set(key, text),
  });
  // Matches both "post" and "postJson", so the reads are left out.
  const sent = () => manager.requests.filter(([name]) => name.startsWith("post"));
  return { ...manager, agree, sent };
}

test("a duty overwrites others only with consent, and the order of its day is saved once it is there", async () => {
  const clash = { success: false, message: "Ann Lee is on call." };
  const late = laterAnswer<object>();
  // One answer for each sending: first the clash, then an answer that the test holds back.
  const results = [clash, late.answer];
  const { dispatch, agree, requests, sent } = open({ [CREATE]: () => results.shift(), [ORDER]: { success: true } });
  await dispatch(CreateSchedule({ ...DUTY, ordering: [7, 5] }));
  expect(agree.mock.calls).toEqual([["Ann Lee is on call. Would you like to overwrite them?"]]);
  expect(sent()).toHaveLength(1);
  // The last request reads the roster again, although the duty was refused.
  expect(requests.at(-1)?.[0]).toBe(ROSTER);

  agree.mockReturnValue(true);
  // Who is called before whom may have changed meanwhile: it is the same duty.
  const creating = dispatch(CreateSchedule({ ...DUTY, ordering: [5, 7] }));
  // The server reported one clash, yet consent has been asked for twice by the time the second
  // sending is out. So the repeated attempt asks before it sends.
  await vi.waitFor(() => expect(sent()).toHaveLength(2));
  expect(agree).toHaveBeenCalledTimes(2);
  // Another day is chosen while the duty is still being created. The order must nevertheless be
  // saved for 08/03/2024, the day of the duty.
  dispatch(UpdateRosterParams({ selectedDate: "09/03/2024" }));
  late.give({ success: true });
  await creating;
  expect(sent().slice(2)).toEqual([[ORDER, { specialistIds: [5, 7], selectedDate: "08/03/2024" }]]);
});

/** On duty from nine to ten, as the page shows it. */
const DAY = "2024-03-08";
/**
 * Times are minutes since midnight: 540 is nine o'clock, 600 is ten. Specialist 5 has the one
 * duty, with id 3.
 */
const onDuty = (fromMins: number, toMins: number) =>
  [{ specialist: { id: 5 }, rosters: { [DAY]: [{ id: 3, fromMins, toMins }] } }] as unknown as RosterEntry[];
const LATEST = `${SERVICE}/rosters/08-03-2024/08-03-2024`;
/**
 * Always gives the start as 540, the one on the page, so a change of the end is all that the user
 * asks for.
 */
const pullEnd = (endTime: number) => UpdateSchedule({ id: 3, startTime: 540, endTime, specialistId: 5, day: DAY });

test.each([
  ["refused", failure(400, { message: "This time is over." }), "This time is over."],
  ["lost", failure(), "Unable to complete your request, please try again"],
])("a bar whose move is %s goes back, and the roster is read anew", async (_how, answer, text) => {
  const end = () => getState().getIn(["service", "roster", 0, "rosters", DAY, 0, "toMins"]);
  const ends: unknown[] = [];
  // Notes where the bar ends at the moment a request is made, and then gives the answer.
  const noteEnd = (result: unknown) => () => {
    ends.push(end());
    return result;
  };
  const { dispatch, getState, alert } = open({
    [LATEST]: onDuty(540, 600),
    "post /specialist/updateSchedule": noteEnd(answer),
    [ROSTER]: noteEnd([]),
  });
  dispatch(FetchedRoster(onDuty(540, 600)));
  await dispatch(pullEnd(720));
  // The bar is at 720 while the change is being sent, and back at 600 before the roster is read
  // again, so the correction doesn't depend on that second read.
  expect(ends).toEqual([720, 600]);
  expect(alert()).toBe(text);
});

test.each([
  ["moved", "updateSchedule", onDuty(540, 720), pullEnd(720)],
  ["deleted", "removeSchedule/3", [], DeleteSchedule({ id: 3, time: 1, specialistId: 5, day: DAY })],
])("a duty that is %s counts as that, also when the answer is lost", async (_what, address, done, change) => {
  let latest = onDuty(540, 600);
  const { dispatch, alert } = open({
    [LATEST]: () => latest,
    // The server makes the change first and then fails to answer, so the next look at the day's
    // roster shows it as done.
    [`post /specialist/${address}`]: () => {
      latest = done;
      return failure();
    },
    [ROSTER]: [],
  });
  dispatch(FetchedRoster(latest));
  await dispatch(change);
  // No alert: the day's roster proves that the change went through.
  expect(alert()).toBe("");
});

// The duty runs from 09:00 to 17:00, which is 540 to 1020. A roster entry with just these times
// counts as the new duty; one that ends at 600 does not, and then the user is told.
test.each([
  ["that the roster has", onDuty(540, 1020), "", 2],
  ["that the roster doesn't have", onDuty(540, 600), "Unable to complete your request, please try again", 1],
])("without an answer, a new duty %s is looked for there", async (_what, latest, text, sendings) => {
  const { dispatch, alert, sent } = open({
    [SERVICE]: { department: { ...CARDIOLOGY, canRead: true } },
    [CREATE]: failure(),
    [LATEST]: latest,
    [ORDER]: { success: true },
    [ROSTER]: [],
  });
  await dispatch(CreateSchedule({ ...DUTY, ordering: [5, 7] }));
  expect(alert()).toBe(text);
  // The day's call order follows once it is there.
  expect(sent()).toHaveLength(sendings);
});

test("duties of a workbook are on the roster, also when the answer to their import is lost", async () => {
  const { dispatch, getState } = open({
    "postJson /specialist/createBulkSchedule": failure(),
    [ROSTER]: onDuty(540, 600),
  });
  // The import fails for the page, but the roster is fetched all the same and brings the one duty
  // that the server has.
  await dispatch(BulkCreateSchedules({ schedules: [], ifOverwrite: false, departmentId: 31 }));
  expect(getState().getIn(["service", "roster", 0, "rosters", DAY])).toHaveProperty("size", 1);
});

// The page shows 540 to 600. With the end pulled to 720 and the start moved to 480 by a colleague,
// 480 to 720 is sent. An end at 570 lies before the colleague's start at 580, so nothing is sent.
test.each([
  ["has pulled the other end", onDuty(480, 600), 720, [{ startTime: 480, endTime: 720 }], /^$/],
  ["has moved the other end past this one", onDuty(580, 600), 570, [], /has moved this time meanwhile/],
  ["has removed it", [], 720, [], /has removed this time meanwhile/],
])("one end of a duty is pulled when a colleague %s", async (_what, latest, endTime, expected, text) => {
  const { dispatch, sent, alert } = open({ [LATEST]: latest, "post /specialist/updateSchedule": {}, [ROSTER]: [] });
  dispatch(FetchedRoster(onDuty(540, 600)));
  await dispatch(pullEnd(endTime));
  expect(sent().map(([, fields]) => fields)).toEqual(expected.map((times) => expect.objectContaining(times)));
  expect(alert()).toMatch(text);
});

// The service lists 3, 1, 2 and the day's roster has 2, 1. For a day to come the roster's order
// leads and the missing 3 is added at the end; for a past day the service's list is taken as it
// is.
test.each([
  ["as it is by then", ukTime().add(2, "day"), [2, 1, 3]],
  ["as it is today, where the day is over", ukTime().subtract(2, "day"), [3, 1, 2]],
])("the call order of the day on the screen is edited %s", (_how, day, expected) => {
  const [ann, ben, eve] = [entryOf(1, "Ann Bell"), entryOf(2, "Ben Cole"), entryOf(3, "Eve Dunn")];
  const specialists = [eve, ann, ben].map(({ specialist }) => specialist);
  const { dispatch, getState } = open({ [`${ROSTER}/${day.format("DD-MM-YYYY")}`]: [] });
  dispatch(FetchedService({ department: { ...CARDIOLOGY, specialists } }));
  dispatch(UpdateRosterParams({ selectedDate: day.format(SHOWN_DATE) }));
  dispatch(FetchedRoster([ben, ann]));
  dispatch(ConfigureSpecialistOrdering());
  const order = getState().get("service").get("specialistOrdering");
  expect(order?.map((specialist) => specialist.get("id")).toArray()).toEqual(expected);
});

test("whoever is first on call changes once the order is saved, and not when it is not", async () => {
  const results = [failure(500), { success: true }];
  const { dispatch, sent } = open({ [ORDER]: () => results.shift(), [FIRST]: { success: true } });
  const change = SaveSpecialistOrdering({
    specialistIds: [7, 5],
    // Runs as part of the save, but not before the order has been accepted.
    callback: () => dispatch(UpdateServiceFirstOnCall({ roleId: 51, userId: 7, day: null })),
  });
  await dispatch(change);
  await dispatch(change);
  // The first attempt fails with 500 and ends after the order. The second one sends the order and
  // then the first on call.
  expect(sent().map(([name]) => name)).toEqual([ORDER, ORDER, FIRST]);
});

test.each([
  ["today", null, false],
  ["a day to come", ukTime().add(2, "day").format(SHOWN_DATE), true],
])("of two call orders for %s one is chosen", async (_when, selectedDate, isOwn) => {
  const people = [entryOf(1, "Ann Bell"), entryOf(2, "Ben Cole"), entryOf(3, "Eve Dunn")];
  const specialists = people.map(({ specialist }) => specialist);
  // Three orders are in play: 1, 2, 3 as the page was opened, 2, 1, 3 as the user wants it, and 3,
  // 1, 2 as a colleague has saved it.
  const theirs = [people[2], people[0], people[1]] as RosterEntry[];
  const day = selectedDate?.replaceAll("/", "-");
  // Today's latest order is that of the service's specialists, while a day to come has its order
  // in its own roster. The colleague's order is placed accordingly.
  const { dispatch, getState, sent } = open({
    [SERVICE]: { department: { ...CARDIOLOGY, specialists: day ? specialists : theirs.map((one) => one.specialist) } },
    [`${ROSTER}/${day}`]: people,
    [`${SERVICE}/rosters/${day}/${day}/${day}`]: theirs,
    [ORDER]: { success: true },
  });
  dispatch(FetchedService({ department: { ...CARDIOLOGY, specialists } }));
  dispatch(UpdateRosterParams({ selectedDate }));
  dispatch(FetchedRoster(people));
  const makeFirst = vi.fn();
  const saving = dispatch(SaveSpecialistOrdering({ specialistIds: [2, 1, 3], callback: makeFirst }));
  // The save waits for the user's choice, so it can't be awaited before the prompt has been
  // answered.
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  const question = String(getState().getIn(["ui", "showPrompt", "message"]));
  expect(question).toMatch(/Call order.*Eve Dunn\nAnn Bell\nBen Cole.*Ben Cole\nAnn Bell\nEve Dunn/);
  await dispatch(UIActions.Actions.HidePrompt(isOwn));
  await saving;
  // Choosing the colleague's order sends nothing and doesn't run the callback either.
  expect(sent()).toEqual(isOwn ? [[ORDER, { specialistIds: [2, 1, 3], selectedDate }]] : []);
  expect(makeFirst).toHaveBeenCalledTimes(isOwn ? 1 : 0);
});
