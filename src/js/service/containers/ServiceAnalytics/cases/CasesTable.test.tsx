/*
 * Runs the cases tab in a real browser against prepared answers and checks what a user sees and
 * what is sent. Each test opens the part through open, which serves the service and its cases and
 * selects the data tab. Cases and pages are built from defaults, so a test names only the fields
 * it is about. Promises held back as answers make the time between a question and its answer
 * visible.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../../common/actions/fixture";
import { UIActions } from "../../../../common/actions/UIActions";
import type { AnalyticsCasePage, AnalyticsCaseRow } from "../../../../common/records/figures/AnalyticsCases";
import type { ServiceRecord, ServiceUserEntry } from "../../../../common/records/services/ServiceRecord";
import { ADDRESS, CARDIOLOGY } from "../../../actions/fixture";
import { ServiceActions } from "../../../actions/ServiceActions";
import { openPart } from "../../fixture";
import { CasesTable } from ".";

const LIST = `post ${ADDRESS}/cases`;
const ORDER = `post ${ADDRESS}/casesReport`;

const caller = { id: 3, fullname: "Gwen Price", introduction: "GP" };
/**
 * By default a completed CALL with an empty trail, called just now: its row can be clicked, and
 * its date lies after both limits for report deliveries.
 */
const caseOf = (fields: Partial<AnalyticsCaseRow>): AnalyticsCaseRow => ({
  id: 70,
  type: "CALL",
  status: "COMPLETED",
  calledDateTime: Date.now(),
  caller,
  callerPracticeName: "Abbey Lane",
  callTrail: [],
  ...fields,
});
/**
 * The later spreads win, so counts can replace any default. The state counts 2 and 1 differ from
 * zero to be recognised in the radio labels.
 */
const pageOf = (items: AnalyticsCaseRow[], counts: Partial<AnalyticsCasePage> = {}): AnalyticsCasePage => ({
  items,
  ...{ count: items.length, offset: 0, max: 10 },
  ...{ assignedCount: items.length, unassignedCount: 2, cancelledCount: 1 },
  ...counts,
});

/**
 * The answer may be one page for every request, or a function that is asked each time.
 */
async function open(answer: unknown, service: Partial<ServiceRecord> = {}) {
  const part = await openPart(CasesTable, {
    [`get ${ADDRESS}`]: { department: { ...CARDIOLOGY, canManageConfiguration: true, ...service } },
    [LIST]: answer,
    [ORDER]: { success: true },
  });
  // The body of the latest request, read anew at each call so that it can be polled.
  const lastSent = () => part.sent().at(-1)?.[1];
  await part.dispatch(ServiceActions.Actions.SelectAnalyticsTab("data"));
  return { ...part, lastSent };
}

const button = (name: string) => page.getByRole("button", { name, exact: true });
const radio = (name: string) => page.getByRole("radio", { name, exact: true });
const dialog = (name: string) => page.getByRole("dialog", { name });
/**
 * Read straight from the document at once, without waiting; a test that expects a change has to
 * poll it. The place narrows it to headings inside one element.
 */
const headings = (place = "") => Array.from(document.querySelectorAll(`${place} th`), (heading) => heading.textContent);

beforeEach(() => page.viewport(1280, 900));

test("a call's row opens its history by key, and it stays open until another list is fetched", async () => {
  const trail: AnalyticsCaseRow["callTrail"] = [
    { outcome: "Unanswered", batonPhoneCall: true, user: null, dateCreatedFormatted: "14:01" },
    { outcome: "Accepted", user: { id: 5, fullname: "Ann Lee" }, firstOnCall: true, dateCreatedFormatted: "14:02" },
  ];
  const { dispatch } = await open(pageOf([caseOf({ id: 69, type: "VIDEO" }), caseOf({ callTrail: trail })]));
  // Found by the exact text of a cell, here the Case ID.
  const row = (id: string) => page.getByRole("row").filter({ has: page.getByRole("cell", { name: id, exact: true }) });
  // A VIDEO row has no click handler, so this must open nothing. The check for it comes below,
  // together with the one for the double click.
  await row("69").click();
  // The end of a double click on a menu above the row.
  row("70")
    .element()
    .dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 2 }));
  expect(page.getByRole("dialog").elements()).toEqual([]);
  // The row itself must have the focus, since Enter counts only when the event's target is the
  // row.
  (row("70").element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  const history = dialog("Call history (Case ID: 70)");
  const entries = () => history.getByRole("listitem").elements();
  // The caller's entry and the two attempts. A completed call gets no ending of its own.
  await expect.poll(entries).toHaveLength(3);
  expect(entries()[1]?.textContent).toMatch(/^Baton PhoneThe baton phone call was not answered\./);
  // The parts stand in separate elements, so their texts join without spaces: name, label, what
  // was done, time.
  expect(entries()[2]?.textContent).toBe("Ann Leefirst on callanswered and accepted the call.14:02");
  const download = page.getByRole("link", { name: "Download PDF" });
  await expect.element(download).toHaveAttribute("href", `${ADDRESS}/cases/70/calls.pdf`);

  // Being busy and fetching again under the same filter leave the question as it was, so the table
  // stays mounted and the dialog with it.
  dispatch(UIActions.Actions.Busy());
  dispatch(UIActions.Actions.NotBusy());
  await dispatch(ServiceActions.Actions.FetchServiceCases(0));
  await expect.element(history).toBeVisible();
  // A changed filter is a new question. The table is mounted anew and forgets the opened row.
  await dispatch(ServiceActions.Actions.UpdateAnalyticsFilter({ training: null }));
  await expect.element(history).not.toBeInTheDocument();
});

const ended = { callEndedDate: "01/12/2024", callEndedTime: "10:05" };

// Each row names the last thing the dialog may say. HUNGUP is given no end time, so its text stops
// at the sentence; the last row has the default status COMPLETED and an empty trail, which leads
// to the hint.
test.each<[what: string, Partial<AnalyticsCaseRow>, last: RegExp]>([
  ["rings", { status: "CALLED" }, /made the call\.$/],
  [
    "was given up",
    { status: "TERMINATED", ...ended },
    /GP, Abbey Laneterminated the call before .*01\/12\/2024 10:05$/,
  ],
  ["nobody could take", { status: "HUNGUP" }, /No specialists were available to answer the call\.$/],
  ["was taken before trails were kept", {}, /No call history can be displayed\.$/],
])("the history of a call that %s says no more than is known", async (_what, fields, last) => {
  await open(pageOf([caseOf(fields)]));
  await page.getByRole("cell", { name: "70", exact: true }).click();
  const history = dialog("Call history (Case ID: 70)");
  await expect.element(history).toBeVisible();
  // Takes in timeline entries and the hint alike, so one check serves both forms of the dialog.
  const texts = [...history.element().querySelectorAll("li, .noData")].map((entry) => entry.textContent?.trim());
  expect(texts.at(-1)).toMatch(last);
});

// Months count from zero: the days are 1 March, 15 April and 21 April 2020. The first lies before
// deliveries were recorded, the second before their dates were right, the third after both.
test.each([
  { day: [2020, 2, 1], shown: "-", columns: [] },
  { day: [2020, 3, 15], shown: "1", columns: ["From", "To"] },
  { day: [2020, 3, 21], shown: "1", columns: ["Date", "From", "To"] },
] as const)("of a report's deliveries in $day is shown $shown with $columns", async ({ day, shown, columns }) => {
  const [year, month, date] = day;
  const time = new Date(year, month, date, 12).getTime();
  // Without a sender the cell reads "System", which is awaited below as the sign that the panel is
  // open.
  const sendRecords = [{ id: 1, dateCreated: time, from: null, to: "a@nhs.test", type: "Specialist" as const }];
  await open(pageOf([caseOf({ calledDateTime: time, sendRecords })]));
  await expect.poll(() => headings()).toContain("Report Sent");
  // Row 0 holds the headings, so the case is row 1. The cell is found by the place of its heading,
  // whatever columns come before it.
  const cell = page.getByRole("row").nth(1).getByRole("cell").nth(headings().indexOf("Report Sent"));
  await expect.element(cell).toHaveTextContent(shown);
  // The case is a CALL, whose row would open its history. The cell has to keep the click to
  // itself.
  await cell.click();
  expect(page.getByRole("dialog").elements()).toEqual([]);
  // Where "-" is shown there is no button to open.
  if (columns.length === 0) return;
  await cell.getByRole("button").click();
  await expect.element(page.getByRole("cell", { name: "System" })).toBeVisible();
  expect(headings("[role=dialog]")).toEqual(columns);
});

test("columns are chosen, and one of them has to stay", async () => {
  await open(pageOf([caseOf({ type: "TEXT" })]));
  // The table goes by the type in the filter and not by the type of its rows, so the type has to
  // be chosen too.
  await button("dEvedude").click();
  await expect.poll(() => headings()).toContain("Time to complete report (hh:mm:ss)");
  expect(headings()).not.toContain("Reason for Call");
  await button("Table columns").click();
  const boxes = page.getByRole("checkbox").elements() as HTMLInputElement[];
  // Nine columns that every table begins with and 14 of the assigned cases, including the two
  // hidden for TEXT.
  expect(boxes).toHaveLength(23);
  // Unticks from the top. When only the last one is left, the empty choice is refused and it
  // stays.
  for (const box of boxes) if (box.checked) box.click();
  await expect.poll(() => headings()).toEqual(["e-RS submission date"]);
});

test("until the cases of another type have come, no counts and headings are given out as theirs", async () => {
  let answer = (_page: unknown): void => undefined;
  // The first request is answered at once, the second when the test calls answer. The promise
  // stores its resolve function as soon as it is created.
  const answers: unknown[] = [pageOf([caseOf({})]), new Promise((resolve) => (answer = resolve))];
  const { lastSent } = await open(() => answers.shift());
  await radio("Calls cancelled (1)").click();
  answer(pageOf([caseOf({})]));
  // Another state of the same type keeps its count throughout.
  await expect.element(radio("Calls cancelled (1)")).toBeChecked();

  // From here on answer settles the new promise; the request after that one fails.
  answers.push(new Promise((resolve) => (answer = resolve)), failure(500));
  await button("dEvedude").click();
  await expect.element(radio("Cases assigned")).toBeChecked();
  // TEXT has no cancelled cases, so the state goes back to "assigned" along with the new type.
  expect(lastSent()).toMatchObject({ caseType: "TEXT", type: "assigned" });
  // The heading still belongs to the cancelled calls, whose rows are on the screen until the
  // answer comes.
  expect(headings()).toContain("Time Waiting (secs)");
  answer(pageOf([caseOf({ type: "TEXT" })]));
  await expect.element(radio("Cases not assigned (2)")).toBeVisible();

  await button("Video").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("The cases could not be loaded.");
  // After the failure the radios are those of VIDEO but carry no counts, because the last answer
  // was about TEXT.
  await expect.element(radio("Calls connected")).toBeChecked();
});

test("the dataset opens under the pointer, and NHS numbers are for secure addresses", async () => {
  const admins = [{ id: 9 }] as ServiceUserEntry[];
  const { lastSent } = await open(pageOf([caseOf({})]), { admins });
  const [menu, send] = [button("Download full dataset to Excel"), button("Send")];
  await menu.hover();
  await expect.element(send).toBeVisible();
  // Moving the pointer to something else closes the panel that hovering opened.
  await button("Video").hover();
  await expect.element(send).not.toBeInTheDocument();

  await menu.click();
  await page.getByRole("checkbox", { name: "Including NHS Number" }).click();
  await expect.element(page.getByText("not a secure NHS domain")).toBeVisible();
  await button("Close").click();
  // Opened by key, the panel takes the focus to its first checkbox, which the space bar then
  // ticks.
  (menu.element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("checkbox", { name: "Including link to case report" })).toHaveFocus();
  await userEvent.keyboard(" ");
  await send.click();
  // The tick on the NHS number does not reach the order.
  await expect.poll(lastSent).toMatchObject({ report: true, includesNhsNumber: false });
});
