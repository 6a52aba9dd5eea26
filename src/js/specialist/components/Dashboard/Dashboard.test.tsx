/*
 * Tests the dashboard as a whole in a browser, with the real reducers and a store of its own for
 * each test. Answers of the server are imitated by dispatching FetchedDashboard, and actions that
 * would send something are replaced by spies. Each test calls show first, which fills the store
 * before it renders, and then sends further answers through the store it gets back. The date is
 * frozen, because what a click on a just finished case does depends on how long ago its report was
 * queued.
 */
import dayjs from "dayjs";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { DashboardData } from "../../../common/records/cases/DashboardData";
import { noteServerTime } from "../../../common/utils/server/serverNow";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";
import { Dashboard } from ".";

const { FetchedDashboard, FetchedHistoricalCases, UpdateHistoricalCasesSearchField } =
  SpecialistDashboardActions.Actions;

/**
 * The one number serves as id of the case, the record and the patient, and the surname as full
 * name. Fields in the last argument replace the defaults.
 */
const caseOf = (id: number, surname: string, more: Partial<CaseListEntry> = {}): CaseListEntry => ({
  id,
  type: "TEXT",
  status: "TERMINATED",
  department: "Dermatology",
  patient: { patientRecord: { id, patient: { id }, fullName: surname, surname } },
  ...more,
});

/**
 * Taken once, so that the queue dates in DATA and the frozen clock agree to the millisecond.
 */
const NOW = Date.now();
const QUEUED = { status: "COMPLETED", summaryQueued: true } as const;

/**
 * Each case has its own number and surname, so that a test can find a card by either. The last two
 * differ just in age: case 6 was queued at this very moment, case 7 26 seconds ago.
 */
const DATA: DashboardData = {
  unclaimedCases: { items: [caseOf(1, "Hart"), caseOf(2, "Lowe")], count: 2 },
  recentlyClaimedCases: { items: [caseOf(3, "Khan", { specialist: { id: 8, name: "Dr Brandt" } })], count: 1 },
  incompleteCases: { items: [caseOf(4, "Osgood")], count: 1 },
  recentCompletedCases: [
    caseOf(5, "Farrow", { status: "COMPLETED", summary: {} }),
    caseOf(6, "Webb", { ...QUEUED, summaryQueuedDate: NOW }),
    caseOf(7, "Stone", { ...QUEUED, summaryQueuedDate: NOW - 26_000 }),
  ],
};

/**
 * The user and the lists are in the store before the page is rendered, so the first drawing
 * already has them. The store is returned for later dispatches and for reading the state.
 */
async function show() {
  const store = createImmutableStore<SpecialistState>(reducers);
  store.dispatch({ type: "UserFetched", args: { user: { id: 9, username: "specialist@nhs.test" } } });
  await store.dispatch(FetchedDashboard(DATA));
  const Page = connectStore(Dashboard, store);
  await render(<Page />);
  return store;
}

// The address is reset because some clicks change it and it outlives a test. Date alone is faked:
// real timers keep running, which the polling expectations need. The returned function is run by
// vitest after each test.
beforeEach(() => {
  window.location.hash = "#/";
  vi.useFakeTimers({ toFake: ["Date"], now: NOW });
  return () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  };
});

// The first press is on the card, the second on its button, and together they may claim just once.
test("a case is claimed once, however often its card and its button are pressed", async () => {
  const claim = vi.spyOn(LiveCallActions.Actions, "ClaimMessage").mockReturnValue(async () => true);
  const { dispatch } = await show();
  const now = performance.now();
  // Faking Date leaves performance.now alone, so it is pinned separately. The test can then move
  // it on without waiting.
  const clock = vi.spyOn(performance, "now").mockReturnValue(now);
  const start = page.getByRole("button", { name: "Start case 1" });
  await page.getByText("HART").click();
  await start.click();
  // A changed entry for the same case makes its card draw anew. Waiting for "urgent" ensures this
  // has happened before the next press, which still must not claim again.
  const changed = caseOf(1, "Hart", { pathwayUrgent: true });
  await dispatch(FetchedDashboard({ unclaimedCases: { items: [changed, caseOf(2, "Lowe")], count: 2 } }));
  await expect.element(page.getByText("urgent", { exact: true })).toBeVisible();
  await start.click();
  // A case claimed by someone else takes the click without a claim: the calls below list cases 1
  // and 2 and no 3.
  await page.getByRole("article", { name: "Case 3: Claimed by Dr Brandt" }).click();
  await page.getByRole("button", { name: "Start case 2" }).click();
  expect(claim.mock.calls).toEqual([[1], [2]]);

  // Eight seconds later the same button claims case 1 again, which makes three calls in all.
  clock.mockReturnValue(now + 8000);
  await start.click();
  expect(claim).toHaveBeenLastCalledWith(1);
  expect(claim).toHaveBeenCalledTimes(3);
});

test("an answer for one list leaves the others as they are, also where it brings null for them", async () => {
  const { dispatch } = await show();
  // The cast to object hides the nulls from the type check, as the type of the answer would not
  // take them.
  const others = { unclaimedCases: null, headline: null } as object;
  await dispatch(FetchedDashboard({ incompleteCases: { items: [caseOf(8, "Quill")], count: 1 }, ...others }));
  await expect.element(page.getByText("QUILL")).toBeVisible();
  await expect.element(page.getByText("HART")).toBeVisible();
});

test("a case that was found shows its number, and opens as it is now, which may have an addendum by then", async () => {
  // The spy has to be in place before the click, since the panel looks the action up at that time.
  const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
  const open = vi.spyOn(MessageListActions.Actions, "OpenReport").mockReturnValue(async () => {});
  const { dispatch } = await show();
  // Without a keyword the panel draws no results, so it is set before they arrive. The null caseId
  // marks the found case as not deleted, and its click opens the report instead of the notice.
  dispatch(UpdateHistoricalCasesSearchField({ keyword: "Ash" }));
  dispatch(FetchedHistoricalCases({ items: [caseOf(9, "Ash", { caseId: null })], count: 1 }));
  await page.getByText("Case 9").click();
  await expect.poll(() => open.mock.calls).toEqual([[9]]);
});

// Cases 10 and 11 are both call-backs and differ in status alone; case 12 is a written one. Only
// the first may carry the words.
test("in the worklist only a call-back that is still to be dialled says what it is", async () => {
  const { dispatch } = await show();
  const callback = { type: "CALL", callback: true } as const;
  const items = [
    caseOf(10, "Waits", { ...callback, status: "CALLED" }),
    caseOf(11, "Called", { ...callback, status: "COMPLETED" }),
    caseOf(12, "Written"),
  ];
  await dispatch(FetchedDashboard({ incompleteCases: { items, count: 3 } }));
  // The link "Complete case" is what marks a worklist card, so cards of other panels drop out
  // here.
  const cards = page.getByRole("article").filter({ has: page.getByRole("link", { name: /^Complete case/ }) });
  await expect.element(cards.filter({ hasText: "call back" })).toHaveTextContent("WAITS");
  await expect.element(cards.filter({ hasText: /dEvedude|redirected/ })).not.toBeInTheDocument();
});

test("a claim that failed can be tried again at once", async () => {
  // The claim answers false, and no clock is moved between the two presses: the second has to go
  // through because of the failure, not because time has passed.
  const claim = vi.spyOn(LiveCallActions.Actions, "ClaimMessage").mockReturnValue(async () => false);
  await show();
  const start = page.getByRole("button", { name: "Start case 1" });
  await start.click();
  await start.click();
  expect(claim).toHaveBeenCalledTimes(2);
});

// The third column is written the way outcome reports it: an address, "report" with a case number,
// or "undo" with one. The fourth is how many milliseconds the device's clock runs ahead.
test.each<[what: string, text: string, opened: string, ahead?: number]>([
  ["the worklist's card", "OSGOOD", "#/cases/4"],
  ["a finished case", "FARROW", "report 5"],
  ["a report that can be taken back", "Case 6", "undo 6"],
  ["a report that is almost there", "Case 7", "report 7"],
  ["a report just sent, by a clock that is half a minute ahead", "Case 6", "undo 6", 30_000],
])("a click on %s", async (_what, text, opened, ahead = 0) => {
  // The clock is set before the server's time is noted, so that the gap between them is known.
  // With 30,000 ms ahead, case 6 looks half a minute old to the device, older than case 7, which
  // already opens as a report. Measured by the server's time it is new, and undo is still offered.
  vi.setSystemTime(NOW + ahead);
  noteServerTime(new Date(NOW).toUTCString(), Date.now());
  const undo = vi.spyOn(LiveCallActions.Actions, "CancelSubmittedSummary").mockReturnValue(async () => {});
  const { getState } = await show();
  const card = page.getByRole("article", { name: text });
  // Finished cases are found by the article's name, which holds their number, the others by the
  // patient's name in the card.
  const target = text.startsWith("Case") ? card : page.getByText(text);
  await target.click();
  // A click can end in three ways, looked up in this order. The address comes last because it
  // always has a value, and would hide the other two.
  const outcome = () => {
    const report = getState().getIn(["messageList", "openedReport", "id"]);
    const [undone] = undo.mock.calls[0] ?? [];
    if (report) return `report ${report}`;
    if (undone) return `undo ${undone.id}`;
    return window.location.hash;
  };
  await expect.poll(outcome).toBe(opened);
});

test("an inbox with a new count keeps the focus; it folds when it is empty and opens for the next case", async () => {
  const { dispatch } = await show();
  // The element itself is kept, not a locator, which would find a replacement just as well. The
  // comparison below thus shows that the button was not rebuilt when the count changed.
  const start = page.getByRole("button", { name: "Start case 1" }).element() as HTMLElement;
  start.focus();
  await dispatch(FetchedDashboard({ unclaimedCases: { items: [caseOf(1, "Hart")], count: 1 } }));
  await expect.element(page.getByText("Shared inbox (1)")).toBeVisible();
  expect(document.activeElement).toBe(start);

  await dispatch(FetchedDashboard({ unclaimedCases: { items: [], count: 0 } }));
  await expect
    .element(page.getByRole("button", { name: "Shared inbox (0)" }))
    .toHaveAttribute("aria-expanded", "false");
  // The full lists again: the inbox has to unfold by itself, without a click on its title.
  await dispatch(FetchedDashboard(DATA));
  await expect.element(page.getByText("HART")).toBeVisible();
});

test("an inbox that is empty only for the chosen services stays open, with their choice", async () => {
  const { dispatch } = await show();
  // The user is fetched again, now with two services to choose from.
  const managingServices = [1, 2].map((id) => ({ id, name: `Service ${id}`, isSpecialist: true }));
  dispatch({ type: "UserFetched", args: { user: { id: 9, username: "specialist@nhs.test", managingServices } } });
  const choose = (ids: number[]) => dispatch(SpecialistDashboardActions.Actions.FetchDashboardFilter(ids));
  // With both services chosen an empty inbox is really empty, so it folds and the choice is out of
  // sight. With service 1 alone it may be the choice that leaves it empty, and the field has to
  // stay within reach.
  choose([1, 2]);
  await dispatch(FetchedDashboard({ unclaimedCases: { items: [], count: 0 } }));
  const choice = page.getByRole("combobox", { name: "Services" });
  await expect.element(choice).not.toBeInTheDocument();
  choose([1]);
  await expect.element(choice).toBeVisible();
});

test("without bookings their panel is there, and folded", async () => {
  const { dispatch } = await show();
  // An empty list, unlike no answer at all, folds the panel. The notice is drawn once the title is
  // clicked.
  await dispatch(FetchedDashboard({ bookings: { items: [], dates: [] } }));
  const title = page.getByRole("button", { name: "Upcoming Bookings" });
  await expect.element(title).toHaveAttribute("aria-expanded", "false");
  await title.click();
  await expect.element(page.getByText("You don't have any upcoming bookings.")).toBeVisible();
});

test("bookings stand open once they are known, as cards or as this month's days", async () => {
  const { dispatch, getState } = await show();
  const title = page.getByRole("button", { name: "Upcoming Bookings" });
  // No bookings have been answered yet, and until then the panel stands open.
  await expect.element(title).toHaveAttribute("aria-expanded", "true");
  // The first of the month lies in the current month whatever day the test runs.
  const day = dayjs().startOf("month");
  const times = { date: day.format("YYYY-MM-DD"), bookingFrom: 570, bookingTo: 585 };
  const booking = { id: 1, type: "CALL", ...times, consultation: caseOf(20, "Marsh") } as const;
  await dispatch(FetchedDashboard({ bookings: { items: [booking], dates: [day.format("YYYY/MM/DD")] } }));
  await page.getByText("MARSH").click();
  expect(getState().getIn(["livecall", "selectedRequest", "id"])).toBe(20);

  // The spy keeps the switch of view from sending a request, and shows that it asks exactly once,
  // with the additional information included.
  const fetch = vi.spyOn(SpecialistDashboardActions.Actions, "FetchDashboard").mockReturnValue(async () => {});
  await page.getByRole("button", { name: "This month" }).click();
  await expect.element(page.getByTitle(`${day.format("D MMMM")}, booked`)).toBeVisible();
  expect(fetch.mock.calls).toEqual([[expect.objectContaining({ additionInfo: true })]]);
});
