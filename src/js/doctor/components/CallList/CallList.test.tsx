/*
 * Runs the case list in a real browser page and watches what it asks of its owner. Callbacks made
 * from a list of names write into one shared log, which most tests compare whole, so a call too
 * many fails as well as one missing. Cases are built from one answered case with single fields
 * changed. Covered are what a row opens, the controls inside a row, deleting drafts, the columns,
 * approvals, paging and empty lists.
 */
import { isMap, List } from "immutable";
import type { ComponentProps } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { UserState } from "../../../common/reducers/user";
import { mapOf, persist } from "../../../common/utils/store/persistent";
import { ReviewQuestionsModal } from "../../newVersion/component/ReviewQuestionsModal";
import { storeAfter } from "../../reducers/fixture";
import { CallList } from ".";

// The real dialog still renders; the spy only records its props, which reviewed() reads.
vi.mock("../../newVersion/component/ReviewQuestionsModal", { spy: true });

type Props = Partial<ComponentProps<typeof CallList>>;

const CALLBACKS = [
  "onFetchAtOffset",
  "onReadReport",
  "onShowDraftConsultation",
  "onResumeCall",
  "onShowExpiredQuestion",
  "onDeleteConsultation",
  "onRateCase",
  "onCommentOutcome",
  "onSelectRow",
  "onApproveEmisReport",
  "onApproveSystemOneReport",
];

/** What the table's owner was called with; a case by its id. */
const calls: unknown[][] = [];
/**
 * A name added to the list above gets a logging callback without further work.
 */
const callbacks = Object.fromEntries(
  CALLBACKS.map((name) => [
    name,
    (...args: unknown[]) => {
      // A case arrives as an immutable map; its id is enough to compare and keeps the expectations
      // short.
      calls.push([name, ...args.map((value) => (isMap(value) ? value.get("id") : value))]);
    },
  ]),
);
/**
 * Swallows the actions. A test that needs their effect passes the dispatch of a real store.
 */
const dispatch = vi.fn();

beforeEach(async () => {
  // Emptied in place, because the callbacks hold on to this very array.
  calls.length = 0;
  // Forgets the recorded calls, so that reviewed() can't return a case from the test before.
  vi.clearAllMocks();
  await page.viewport(1280, 800);
});

const ANSWERED: CaseListEntry = {
  id: 7,
  type: "TEXT",
  status: "COMPLETED",
  departmentId: 1,
  specialistId: 4,
  specialist: { id: 4, name: "Ines Moreau" },
  summary: { outcome: { id: 3, name: "Advice given" } },
  specialistOutcomes: [{ id: 3, name: "Advice given", commentable: true }],
};

/**
 * A field given as undefined replaces the one in ANSWERED, which is how a case loses its summary.
 */
const rowOf = (fields: Partial<CaseListEntry>): CaseRow => persist<CaseListEntry>({ ...ANSWERED, ...fields });

/**
 * The props come last, so a test can replace the callbacks, the dispatch, the offset or the count.
 */
const table = (cases: Partial<CaseListEntry>[], props: Props = {}) => (
  <CallList
    items={List(cases.map(rowOf))}
    offset={0}
    max={10}
    count={cases.length}
    dispatch={dispatch}
    {...callbacks}
    {...props}
  />
);

/**
 * The row at 0 holds the headings.
 */
const firstRow = () => page.getByRole("row").nth(1);
const reviewed = () => vi.mocked(ReviewQuestionsModal).mock.lastCall?.[0].consultation;

/**
 * A questionnaire has neither department nor summary here, so what it opens depends on its own
 * status and expiry.
 */
const questionnaire = (fields: Partial<CaseListEntry["questionnaire"]>): Partial<CaseListEntry> => ({
  departmentId: undefined,
  summary: undefined,
  questionnaire: { id: 71, ...fields },
});

// The cases overlap on purpose: the draft also has a report and the expired questionnaire is also
// completed, which fixes which of the two wins.
test.each<[state: string, fields: Partial<CaseListEntry>, opened: string | undefined]>([
  ["a draft, even with a report", { status: "TERMINATED" }, "onShowDraftConsultation"],
  ["a call that nobody answered", { type: "CALL", status: "HUNGUP" }, "onResumeCall"],
  ["a video call that was never made", { type: "VIDEO", status: "CREATED", summary: undefined }, "review"],
  ["an expired questionnaire", questionnaire({ isExpired: true, status: "Completed" }), "onShowExpiredQuestion"],
  ["a completed questionnaire", questionnaire({ status: "Completed" }), "onReadReport"],
  ["a questionnaire that the patient has", questionnaire({ status: "Interacted" }), "review"],
  ["a questionnaire in no state", questionnaire({}), undefined],
  ["an unanswered case", { summary: undefined }, "review"],
  ["an answered case", {}, "onReadReport"],
])("%s opens as it should", async (_state, fields, opened) => {
  await render(table([fields]));
  // The corner of the row is clicked to stay clear of the buttons within its cells.
  await firstRow().click({ position: { x: 5, y: 5 } });
  // The review dialog is no callback of the owner, so it is added to the log under a name of its
  // own.
  const review = reviewed() ? [["review"]] : [];
  expect([...calls, ...review].map(([name]) => name)).toEqual(opened ? [opened] : []);
});

test("a report counts as read when it is opened by its row or by its icon", async () => {
  const onReadReport = vi.fn();
  await render(table([{}], { onReadReport }));
  await firstRow().click({ position: { x: 5, y: 5 } });
  await page.getByRole("button", { name: "Unread report" }).click();
  // ANSWERED has no readByRequester, so the true has to come from the list, by both ways of
  // opening.
  expect(onReadReport.mock.calls.map(([call]) => call.get("readByRequester"))).toEqual([true, true]);
});

test("a case under review follows the list for as long as it is listed", async () => {
  const { rerender } = await render(table([{ summary: undefined }]));
  await firstRow().click({ position: { x: 5, y: 5 } });
  await rerender(table([{ summary: undefined, pathway: "Eczema" }]));
  // The dialog was opened with the older row, yet shows the pathway from the new list.
  expect(reviewed()?.get("pathway")).toBe("Eczema");
  await rerender(table([{ id: 8 }]));
  // Case 7 is no longer listed now; the dialog keeps what it last knew instead of losing its case.
  expect(reviewed()?.get("pathway")).toBe("Eczema");
});

test("the keyboard reaches the rows and opens them", async () => {
  await render(table([{}]));
  // A single Tab has to land on the row, or Enter would open nothing.
  await userEvent.keyboard("{Tab}{Enter}");
  expect(calls).toEqual([["onReadReport", 7]]);
});

test("what is clicked in a row does its own work and leaves the row alone", async () => {
  const { rerender } = await render(table([{}], { isMissingOutcome: true }));
  await page.getByTitle("Click to attach files or comment to case").click();
  await page.getByRole("radio", { name: "4 stars" }).click();
  await page.getByRole("button", { name: "Ines Moreau" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Close" }).first().click();
  // No onReadReport among these: a click on a control must not open the row as well.
  expect(calls).toEqual([
    ["onCommentOutcome", 7],
    ["onRateCase", 7, 4],
  ]);

  await rerender(table([{ shared: true }], { selectable: true }));
  await page.getByRole("checkbox").click();
  // The log isn't emptied within a test, so the two calls from before are skipped. The case was
  // shared, hence the box was ticked and the click hands over false.
  expect(calls.slice(2)).toEqual([["onSelectRow", 7, false]]);
});

test("a draft is deleted once that is confirmed", async () => {
  // A real store is needed here, since the confirmation is kept in its state and answered by an
  // action.
  const store = storeAfter();
  const draft = { status: "TERMINATED", patientName: "Sam Rowntree" } as const;
  await render(table([draft], { isDrafts: true, dispatch: store.dispatch }));
  // Refused first, then confirmed: the refusal must leave the log empty and the delete button
  // usable.
  for (const confirmed of [false, true]) {
    await page.getByTitle("Delete").click();
    expect(store.getState().get("ui").get("showConfirmation")?.toObject()).toMatchObject({
      title: "Case 7: Sam Rowntree",
      message: "Are you sure you want to delete this case?",
    });
    store.dispatch(UIActions.Actions.HideConfirmation(confirmed));
    // Lets the work that waits for the answer run before the log is read.
    await new Promise((resolve) => setTimeout(resolve));
    expect(calls).toEqual(confirmed ? [["onDeleteConsultation", 7]] : []);
  }
});

/**
 * Holds just the fields a test names, which the type of a full user wouldn't allow without the
 * cast.
 */
const user = (fields: Partial<{ [Key in keyof UserState]: unknown }>) => mapOf(fields) as unknown as Props["user"];
/**
 * One mode that requires approval is enough to offer the Sync column; the practice below has none.
 */
const approving = persist([{ id: 1, name: "Elm Surgery", systemOneReportMode: "RequiresApproval" }]);
const immediate = persist([{ id: 1, name: "Elm Surgery", emisReportMode: "SyncImmediately" }]);

// A secretary gets the Sync column without any practice, while other users need one that approves
// by hand.
test.each<[list: string, props: Props, columns: string]>([
  [
    "outstanding",
    { isOutstanding: true, isDrafts: true },
    "ID, Type, Date, Patient, Pathway, Secretary, Specialist, Transport, Status",
  ],
  ["drafts", { isDrafts: true }, "ID, Type, Date, Patient, Pathway, With practice secretary?, Secretary, Status, "],
  ["selectable", { selectable: true, isMissingOutcome: true }, ", ID, Report, Date, Pathway, Specialist"],
  [
    "missing outcomes without attachments",
    { isMissingOutcome: true, disableAttachments: true },
    "ID, Report, Date, Patient, Pathway, Specialist, Specialist outcome, Rating",
  ],
  [
    "completed",
    { user: user({ practices: immediate }) },
    "ID, Report, Last Updated, Patient, Pathway, Secretary, Specialist, Specialist outcome, Attach data / transport",
  ],
  [
    "a patient's",
    { isPatientCase: true, disableAttachments: true, user: user({ practices: approving }) },
    "ID, Report, Last Updated, Patient, Status, Pathway, Secretary, Specialist, Specialist outcome, Sync",
  ],
  [
    "a secretary's",
    { disableAttachments: true, user: user({ isSecretary: true }) },
    "ID, Report, Last Updated, Patient, Pathway, Secretary, Specialist, Specialist outcome, Sync",
  ],
])("the columns of the list: %s", async (_list, props, columns) => {
  await render(table([{}], props));
  // A column without heading text leaves an empty entry, hence the comma at the end for drafts and
  // at the start for the selectable list.
  expect([...document.querySelectorAll("thead th")].map((heading) => heading.textContent).join(", ")).toBe(columns);
});

test("a case that waits for both GP systems is approved for EMIS", async () => {
  const pending = { emisInitiatedCase: true, systemOneInitiatedCase: true };
  // Both cases wait for both systems, but the second is already synced with EMIS. So case 7 offers
  // EMIS first and case 8 offers SystemOne.
  const cases = [pending, { id: 8, ...pending, emisSyncStatus: "Synced" }];
  await render(table(cases, { user: user({ isSecretary: true }) }));
  await page.getByTitle("Approve report and save in EMIS").click();
  await page.getByTitle("Approve report and save in SystemOne").click();
  expect(calls).toEqual([
    ["onApproveEmisReport", 7],
    ["onApproveSystemOneReport", 8],
  ]);
});

test("pages are turned by their owner", async () => {
  // With ten to a page, offset 20 is page 3, and 35 cases make 4 pages.
  const { rerender } = await render(table([{}], { offset: 20, count: 35 }));
  await expect.element(page.getByRole("combobox", { name: "Page" })).toHaveDisplayValue("3");
  await expect.element(page.getByRole("navigation")).toHaveTextContent(/ \/ 4/);
  await page.getByRole("button", { name: "Previous" }).click();
  await page.getByRole("combobox", { name: "Page" }).selectOptions("4");
  // Both steps count from offsets the owner gave: one page back from 20 is 10, and page 4 begins
  // at 30. The list doesn't turn the page itself.
  expect(calls).toEqual([
    ["onFetchAtOffset", 10],
    ["onFetchAtOffset", 30],
  ]);

  // From offset 30 the page reaches past the 35th case, so there is nothing to go on to.
  await rerender(table([{}], { offset: 30, count: 35 }));
  await expect.element(page.getByRole("button", { name: "Next" })).not.toBeInTheDocument();
});

test.each<[props: Props, hint: string]>([
  [{ isDrafts: true }, "You have no cases in draft."],
  [{ isOutstanding: true }, "No outstanding cases."],
  [{ isMissingOutcome: true }, "No completed cases."],
])("an empty list (%j) says so and nothing else", async (props, hint) => {
  const { container } = await render(table([], props));
  // The text of the whole container is compared, so headings or a pager left standing would fail.
  expect(container.textContent).toBe(hint);
});
