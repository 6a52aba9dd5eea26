/*
 * Tests the roster of a service from the change of its parameters to what the store shows. A
 * started manager answers requests from a table of addresses and notes them, so the tests can
 * check both what was asked for and what came of it. They cover the addresses, the choice of role,
 * answers that arrive in the wrong order and answers that fail.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { CapacityEvent } from "../../../common/records/services/RosterEntry";
import { loadOf } from "../../../common/reducers/loads";
import { ADDRESS, CARDIOLOGY, entryOf, startManager } from "../fixture";
import { ServiceActions } from ".";

const { FetchedService, UpdateRosterParams } = ServiceActions.Actions;

const ROLES = [
  { id: 51, name: "Consultant" },
  { id: 52, name: "Registrar" },
];

const [ANN, BEN] = [entryOf(1, "Ann Bell"), entryOf(2, "Ben Cole")];
const eventAt = (eventMinutes: number): CapacityEvent => ({ id: eventMinutes, eventMinutes });

/**
 * Starts a manager whose service has already been fetched, because the requests need its ids and
 * its roles. The helpers read the store at the time of the call, so they can be polled while
 * answers come in.
 */
function open(answers: Record<string, unknown>, roles = ROLES) {
  vi.spyOn(console, "error").mockReturnValue();
  const manager = startManager(answers);
  manager.dispatch(FetchedService({ department: { ...CARDIOLOGY, roles } }));
  const slice = () => manager.getState().get("service");
  return {
    ...manager,
    // Cuts off the common start of the address, which leaves for example
    // "capacityEvents/08-03-2024/51".
    asked: () => manager.requests.map(([name]) => name.replace(`get ${ADDRESS}/`, "")),
    people: () =>
      slice()
        .get("roster")
        .toArray()
        .map((entry) => entry.get("specialist").get("id")),
    events: () =>
      slice()
        .get("capacityEvents")
        .toArray()
        .map((event) => event.get("eventMinutes")),
    load: (name: string) => loadOf(manager.getState(), name),
  };
}

test("a day is asked for with the calls that its role left unanswered, and the period follows the calendar", () => {
  // Thirty seconds before midnight. Just `Date` is faked, so timers and promises go on as usual.
  vi.useFakeTimers({ now: new Date("2024-03-05T23:59:30Z"), toFake: ["Date"] });
  onTestFinished(() => void vi.useRealTimers());
  const expected = [
    "rosters/05-03-2024/05-03-2024/08-03-2024",
    "capacityEvents/08-03-2024/51",
    "rosters/06-03-2024/06-03-2024/08-03-2024",
    "capacityEvents/08-03-2024/52",
    "rosters/01-04-2024/30-04-2024",
  ];
  const { dispatch, asked } = open(Object.fromEntries(expected.map((address) => [`get ${ADDRESS}/${address}`, []])));
  dispatch(UpdateRosterParams({ selectedDate: "08/03/2024" }));
  vi.setSystemTime(new Date("2024-03-06T00:00:30Z"));
  // It is past midnight now, so the period moves from 05-03 to 06-03 although no start or end was
  // given, and the calls are those of role 52 instead of the first role, 51.
  dispatch(UpdateRosterParams({ selectedDate: "08/03/2024", roles: [52] }));
  // Without a selected day the roster address has two days instead of three, and no calls are
  // asked for: five requests in all.
  dispatch(UpdateRosterParams({ selectedDate: null, start: "01/04/2024", end: "30/04/2024" }));
  expect(asked()).toEqual(expected);
});

test("the chosen role stays as long as the service has it", () => {
  const { dispatch, getState } = open({});
  const roleAfter = (roles: typeof ROLES) => {
    dispatch(FetchedService({ department: { ...CARDIOLOGY, roles } }));
    return getState().getIn(["service", "rosterParams", "roles"]);
  };
  dispatch(UpdateRosterParams({ roles: [52] }));
  expect(roleAfter(ROLES)).toEqual([52]);
  // Role 52 is gone from the service, so the choice falls back to its first role, 51.
  expect(roleAfter(ROLES.slice(0, 1))).toEqual([51]);
});

test("whatever arrives last, the day that was asked for last is shown", async () => {
  const [older, newer, olderEvents, newerEvents] = [laterAnswer(), laterAnswer(), laterAnswer(), laterAnswer()];
  const { dispatch, people, events } = open({
    [`get ${ADDRESS}/rosters/01-03-2024/01-03-2024/01-03-2024`]: older.answer,
    [`get ${ADDRESS}/rosters/02-03-2024/02-03-2024/02-03-2024`]: newer.answer,
    [`get ${ADDRESS}/capacityEvents/01-03-2024/51`]: olderEvents.answer,
    [`get ${ADDRESS}/capacityEvents/02-03-2024/51`]: newerEvents.answer,
  });
  for (const day of ["01/03/2024", "02/03/2024"]) {
    dispatch(UpdateRosterParams({ selectedDate: day, start: day, end: day }));
  }
  // The second day is answered first and is on the screen before the first day's answers are let
  // through.
  newer.give([BEN]);
  newerEvents.give([eventAt(120)]);
  await vi.waitFor(() => expect([people(), events()]).toEqual([[2], [120]]));
  older.give([ANN]);
  olderEvents.give([eventAt(60)]);
  // Gives the late answers a full turn of the event loop. Without it the check below would pass
  // before they had any chance to do harm.
  await new Promise((resolve) => setTimeout(resolve));
  expect([people(), events()]).toEqual([[2], [120]]);
});

test("a day that could not be loaded shows nothing of the former one", async () => {
  const day = (date: string) => ({ selectedDate: date, start: date, end: date });
  const { dispatch, people, events, load } = open({
    [`get ${ADDRESS}/rosters/01-03-2024/01-03-2024/01-03-2024`]: [ANN],
    [`get ${ADDRESS}/capacityEvents/01-03-2024/51`]: [eventAt(60)],
    [`get ${ADDRESS}/rosters/02-03-2024/02-03-2024/02-03-2024`]: failure(500),
    [`get ${ADDRESS}/capacityEvents/02-03-2024/51`]: failure(500),
  });
  dispatch(UpdateRosterParams(day("01/03/2024")));
  // The first day must really be shown, or the empty lists at the end would prove nothing.
  await vi.waitFor(() => expect([people(), events()]).toEqual([[1], [60]]));
  dispatch(UpdateRosterParams(day("02/03/2024")));
  // Waits for the failures themselves, as empty lists alone could also mean that the answers are
  // still on their way.
  await vi.waitFor(() => expect([load("roster"), load("capacityEvents")]).toEqual(["failed", "failed"]));
  expect([people(), events()]).toEqual([[], []]);
});
