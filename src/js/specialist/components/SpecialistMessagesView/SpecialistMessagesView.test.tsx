/*
 * Checks in a real browser which actions the specialist's case lists dispatch, and what they show
 * for a given state. The helper show fills a real store through the same actions the program uses,
 * but hands the view a mock dispatch. Clicks are therefore recorded and change nothing, while tell
 * reaches the store and makes the view render again. Recorded actions are compared as arrays of a
 * name and its arguments.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../common/actions/fixture";
import { connectStore, createImmutableStore, type StoreProps } from "../../../common/immutable-store";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { LiveCallActions } from "../../actions/LiveCallActions";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";

const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
// The view takes its action creators out of LiveCallActions.Actions while its module loads, so
// these calls have to come before the import below. A static import would be hoisted above them.
recordActions(LiveCallActions.Actions, "AddaddendumCase", "CancelSubmittedSummary", "ClaimMessage");
recordActions(LiveCallActions.Actions, "StartCompleteReport");
recordActions(MessageListActions.Actions, "FetchMessages", "FetchSharedInboxPagingData", "ReadReport");
const { SpecialistMessagesView } = await import(".");

const CASE: CaseListEntry = {
  id: 7,
  type: "TEXT",
  status: "COMPLETED",
  department: "Cardiology",
  responses: [{ department: { id: 31 } }],
};
/**
 * Laid over CASE in the table below, to move the same case from waiting to reported or queued.
 */
const REPORTED: Partial<CaseListEntry> = { summary: {} };
const QUEUED: Partial<CaseListEntry> = { summaryQueued: true };

type Lists = {
  period: string;
  messages?: CaseListEntry[];
  offset?: number;
  count?: number;
  unclaimedCases?: CaseListEntry[];
  unclaimedCount?: number;
};

/** Gives back what is dispatched from then on. */
async function show({ messages = [], unclaimedCases = [], ...lists }: Lists) {
  await page.viewport(1280, 800);
  const store = createImmutableStore<SpecialistState>(reducers);
  const services = [{ id: 31, name: "Cardiology" }];
  store.dispatch({ type: "UserFetched", args: { user: { id: 9, hospitalDepartments: services } } });
  // The lists given by a test come last and win over the defaults. Without a count of its own, a
  // test gets the number of its messages.
  const args = { messages, offset: 0, count: messages.length, unclaimedCases, ...lists };
  store.dispatch({ type: "FetchedMessages", args });
  // Both loads have to be finished, since the worklist's heading shows its number only then.
  for (const name of ["messages", "sharedInbox"]) {
    store.dispatch({ type: "NoteLoad", args: { name, asked: "", load: "loaded" } });
  }
  // Not the store's own dispatch: a click must leave the state as it is, so that one test can make
  // several clicks from the same start.
  const dispatch = vi.fn();
  const Root = connectStore(
    ({ store: state }: StoreProps<SpecialistState>) => <SpecialistMessagesView store={state} dispatch={dispatch} />,
    store,
  );
  await render(<Root />);
  return { dispatched: () => dispatch.mock.calls.map(([action]) => action), tell: store.dispatch };
}

const TARGETS = {
  // Counting starts at 0, so this is the second row, the one below the headings.
  row: () => page.getByRole("row").nth(1),
  report: () => page.getByRole("button", { name: /report/i }),
  Edit: () => page.getByRole("button", { name: "Edit" }),
};

const OPENED = ["StartCompleteReport", { id: 7 }];
const READ = ["ReadReport", expect.anything()];
/**
 * Matched in part, because the action also carries the callback that goes on after the question.
 */
const TAKEN_BACK = ["CancelSubmittedSummary", expect.objectContaining({ id: 7 })];

// A row without an action expects that the click dispatches nothing. The last two queued rows
// differ in ersStatus alone: without it the click offers to take the report back, with it the
// report is just read.
test.each<[target: keyof typeof TARGETS, list: string, state: string, Partial<CaseListEntry>, action?: unknown[]]>([
  ["row", "outstanding", "waiting", {}, OPENED],
  ["row", "outstanding", "queued", QUEUED],
  ["row", "completed", "reported", REPORTED],
  ["row", "completed", "queued", QUEUED],
  ["row", "completed", "asked about again", { ...REPORTED, clarified: true }, OPENED],
  ["report", "completed", "reported", REPORTED, READ],
  ["report", "completed", "queued", QUEUED, TAKEN_BACK],
  ["report", "completed", "queued and referred", { ...QUEUED, ersStatus: "Queued" }, READ],
  ["Edit", "completed", "reported", REPORTED, ["AddaddendumCase", expect.anything()]],
])("a click on the %s of a case that is in the %s list and %s", async (target, period, _state, details, action) => {
  const { dispatched } = await show({ period, messages: [{ ...CASE, ...details }] });
  await TARGETS[target]().click();
  await expect.poll(dispatched).toEqual(action ? [action] : []);
});

test("the shared inbox stands above the worklist while something waits there, and turns its own pages", async () => {
  const unclaimedCases: CaseListEntry[] = [{ ...CASE, id: 8, status: "CREATED" }];
  // 41 cases at 20 a page make three pages, so the button for page 3 has to ask for offset 40.
  const { dispatched, tell } = await show({ period: "outstanding", unclaimedCases, unclaimedCount: 41 });
  await expect.element(page.getByRole("heading", { name: "Shared inbox 41" })).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "My worklist 0" })).toBeVisible();
  await expect.element(page.getByText("No outstanding cases.")).toBeVisible();

  await page.getByRole("button", { name: "Start case 8" }).click();
  await page.getByRole("button", { name: "3", exact: true }).click();
  await expect.poll(dispatched).toEqual([
    ["ClaimMessage", 8],
    ["FetchSharedInboxPagingData", { offset: 40 }],
  ]);

  // With a count of 0 the panel leaves out the whole section, heading included.
  const args = { messages: [], period: "outstanding", offset: 0, count: 0, unclaimedCases: [], unclaimedCount: 0 };
  tell({ type: "FetchedMessages", args });
  await expect.element(page.getByRole("heading", { name: "Shared inbox" })).not.toBeInTheDocument();
});

test("the answered cases of the whole service say whose they are", async () => {
  const { dispatched, tell } = await show({ period: "completed", messages: [{ ...CASE, ...REPORTED }] });
  const specialist = page.getByText("Specialist", { exact: true });
  await expect.element(specialist).not.toBeInTheDocument();

  await page.getByRole("button", { name: "All service cases" }).click();
  await page.getByRole("checkbox", { name: "Includes training cases" }).click();
  // The second fetch does not repeat global, as the filter sends just the field that was changed.
  // The box was ticked at the start, hence false.
  await expect.poll(dispatched).toEqual([
    ["FetchMessages", { global: true }],
    ["FetchMessages", { training: false }],
  ]);

  // The clicks above never reached the store. Now the filter is really set, and the list names the
  // specialist because global is true.
  tell({ type: "FetchMessages", args: { global: true } });
  await expect.element(specialist).toBeVisible();
});
