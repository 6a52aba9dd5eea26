/*
 * Tests the dashboard's fetching through a real store whose server answers are listed by address:
 * a fixed value, a function of the query, or an answer held back until the test gives it. The
 * tests dispatch actions and then read the state or the recorded requests. Holding answers back
 * lets them fix the order in which competing requests end. Timers are fake throughout, so the
 * pauses between repeated requests cost no time and can be measured to the millisecond.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { DashboardData } from "../../../common/records/cases/DashboardData";
import { QUIET_REFRESH } from "../../utils/quietRefresh";
import { startSpecialist } from "../fixture";
import { LiveCallActions } from "../LiveCallActions";
import { SpecialistDashboardActions } from ".";

const {
  FetchDashboard,
  FetchedDashboard,
  FetchIncompleteCases,
  FetchMoreIncompleteCases,
  FetchMoreUnclaimedCases,
  FetchSpecialistAllData,
} = SpecialistDashboardActions.Actions;

const DATA = "get /api/specialist/dashboardData";
const INBOX = "get /api/specialist/dashboardShareInbox";
const MORE = "get /api/specialist/dashboardFetchMoreData";
/**
 * The same options with which FetchMoreUnclaimedCases refreshes the inbox after cases have moved.
 */
const QUIET_INBOX = { unclaimedCases: true, refreshOnly: true, ifFetchService: false, noBusy: true };

const caseOf = (id: number): CaseListEntry => ({
  id,
  type: "TEXT",
  status: "TERMINATED",
  patient: { surname: "Bell" },
});
const cases = (...ids: number[]): CaseListEntry[] => ids.map(caseOf);
/**
 * The count is the server's total and may exceed the cases given: inbox(7, 1, 2, 3, 4, 5) is a
 * first page of five out of seven.
 */
const inbox = (count: number, ...ids: number[]): DashboardData => ({ unclaimedCases: { items: cases(...ids), count } });

type Store = ReturnType<typeof startSpecialist>;
const idsIn = ({ getState }: Store, list: "incompleteCases" | "unclaimedCases") =>
  getState()
    .getIn(["dashboard", list, "items"])
    ?.map((item) => item.get("id"))
    .toArray();

beforeEach(() => {
  vi.useFakeTimers();
  // Vitest runs the returned function after each test, so the real timers come back even when a
  // test fails.
  return () => vi.useRealTimers();
});

test("what a failing server owes is asked for behind the page, and not for ever", async () => {
  const store = startSpecialist({ [DATA]: failure(500), [INBOX]: inbox(1, 1) });
  const isBusy = () => store.getState().getIn(["ui", "busy"]);
  const countRequests = () => store.requests.filter(([name]) => name === DATA).length;

  await store.dispatch(FetchSpecialistAllData({ incompleteCases: {}, unclaimedCases: {} }));
  // FetchSpecialistAllData doesn't wait for the requests it starts, so the overlay is still up
  // when its dispatch is over.
  expect(isBusy()).toBe(true);
  await vi.advanceTimersByTimeAsync(4999);
  // One millisecond before the pause of 5000 ends: the overlay is gone although the data is still
  // owed, and nothing has been asked again.
  expect([isBusy(), countRequests()]).toEqual([false, 1]);
  await vi.advanceTimersByTimeAsync(1);
  expect([isBusy(), countRequests()]).toEqual([false, 2]);
  await vi.runAllTimersAsync();
  // The limit counts the first request too: one at the start and 19 repetitions.
  expect(countRequests()).toBe(20);
});

test("a refresh behind the page leaves the overlay of others alone", async () => {
  const { dispatch, getState } = startSpecialist({ [DATA]: {}, [INBOX]: inbox(1, 1) });
  // This overlay belongs to something else. A quiet refresh that ended it would free the page too
  // early.
  dispatch({ type: "Busy" });
  await dispatch(FetchSpecialistAllData(QUIET_REFRESH));
  await vi.runAllTimersAsync();
  expect(getState().getIn(["dashboard", "unclaimedCases", "count"])).toBe(1);
  expect(getState().getIn(["ui", "busy"])).toBe(true);
});

test("what the user has had shown stays, whichever answer comes last", async () => {
  const refresh = laterAnswer<DashboardData>();
  const more = laterAnswer<DashboardData>();
  const answers: Record<string, unknown> = { [INBOX]: refresh.answer, [MORE]: more.answer };
  const store = startSpecialist(answers);
  await store.dispatch(FetchedDashboard(inbox(7, 1, 2, 3, 4, 5)));

  const refreshing = store.dispatch(FetchDashboard(QUIET_INBOX));
  const showing = store.dispatch(FetchMoreUnclaimedCases({ offset: 5 }));
  more.give(inbox(7, 6, 7));
  await showing;
  // The held answer was asked for with a smaller max than the inbox has once 6 and 7 are shown.
  // FetchDashboardShareInboxData drops it and asks again, so from here on the address has to
  // answer by the max it is given.
  answers[INBOX] = ({ max }: { max: number }) => inbox(8, ...[8, 1, 2, 3, 4, 5, 6, 7].slice(0, max));
  refresh.give(inbox(8, 8, 1, 2, 3, 4));
  await refreshing;
  // Seven cases were on show, so the second request gets the first seven of eight: 8 has come in
  // front, and 7 has moved beyond the edge.
  expect(idsIn(store, "unclaimedCases")).toEqual([8, 1, 2, 3, 4, 5, 6]);
});

test("a case that comes while more are fetched neither hides another nor doubles it", async () => {
  const more = laterAnswer<DashboardData>();
  const ids = [8, 1, 2, 3, 4, 5, 6, 7];
  const store = startSpecialist({
    [INBOX]: ({ max }: { max: number }) => inbox(8, ...ids.slice(0, max)),
    [MORE]: more.answer,
  });
  await store.dispatch(FetchedDashboard(inbox(7, 1, 2, 3, 4, 5)));
  const showing = store.dispatch(FetchMoreUnclaimedCases({ offset: 5 }));
  await store.dispatch(FetchDashboard(QUIET_INBOX));
  // The page repeats 4 and lacks 5, because 8 has moved the others on by one. The refresh has
  // replaced the items since the page was asked for, which makes FetchMoreUnclaimedCases ask for
  // the inbox once more.
  more.give(inbox(8, 4, 6, 7));
  await showing;
  // That last refresh is not awaited by the handler, so waiting for `showing` alone would be too
  // early.
  await vi.runAllTimersAsync();
  expect(idsIn(store, "unclaimedCases")).toEqual(ids.slice(0, 7));
});

test("a worklist that is shown whole stays whole when it is refreshed", async () => {
  const store = startSpecialist({
    [DATA]: { incompleteCases: { items: cases(1, 2), count: 4 } },
    [MORE]: { incompleteCases: { items: cases(1, 2, 3, 4), count: 4 } },
  });
  const refresh = FetchDashboard({ incompleteCases: true, refreshOnly: true, ifFetchService: false, noBusy: true });
  await store.dispatch(refresh);
  expect(idsIn(store, "incompleteCases")).toEqual([1, 2]);
  await store.dispatch(FetchMoreIncompleteCases());
  // The answer brings two of four cases while four are shown, so the whole worklist is fetched
  // again before anything is replaced.
  await store.dispatch(refresh);
  expect(idsIn(store, "incompleteCases")).toEqual([1, 2, 3, 4]);
});

test("an answer replaces only the cases that have changed, so that only their cards are drawn again", async () => {
  const { dispatch, getState } = startSpecialist({});
  const items = () => getState().get("dashboard").get("unclaimedCases").get("items");
  await dispatch(FetchedDashboard(inbox(3, 1, 2, 3)));
  const before = items();
  const changed = { ...caseOf(2), clarified: true };
  await dispatch(FetchedDashboard({ unclaimedCases: { items: [caseOf(4), caseOf(1), changed, caseOf(3)], count: 4 } }));
  // Each case gives its place in the former list, or false if that list doesn't include it: 4 is
  // new and 2 has changed, while 1 and 3 are found at 0 and 2.
  expect(
    items()
      .map((item) => before.includes(item) && before.indexOf(item))
      .toArray(),
  ).toEqual([false, 0, false, 2]);
});

// Each row gives the current view, the worklist, the id stored for the case last left, and the id
// to be opened. With null as the last, the callback gets null and no case is opened.
test.each([
  ["the first case opens", "images", cases(3, 4), null, 3],
  ["a case that is open stays", "call", cases(3), null, null],
  ["a case that the user has left is not opened again", "dashboard", cases(3), "3", null],
  ["there is none", "dashboard", [], null, null],
])("the phone leads from case to case: %s", async (_what, view, items, left, opened) => {
  // Outside the app FetchIncompleteCases only logs a line, and the callback would never be called.
  vi.stubGlobal("PLATFORM", { phoneShell: {} });
  const open = vi.spyOn(LiveCallActions.Actions, "StartCompleteReport").mockReturnValue(async () => {});
  const { dispatch } = startSpecialist({ [DATA]: { incompleteCases: { items, count: items.length } } });
  vi.mocked(localStorage.getItem).mockReturnValue(left);
  dispatch({ type: "SetCurrentView", args: view });
  const callback = vi.fn();
  await dispatch(FetchIncompleteCases(callback));
  // Comparing the whole list of calls also proves that the callback is called exactly once.
  expect(callback.mock.calls.map(([next]) => next?.id ?? null)).toEqual([opened]);
  expect(open.mock.calls).toEqual(opened ? [[{ id: opened, cardMode: items.length, code: "" }]] : []);
});
