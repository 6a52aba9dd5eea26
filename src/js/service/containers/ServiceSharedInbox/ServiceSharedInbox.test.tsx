/*
 * Runs the whole inbox in a browser against canned server answers and checks both what is shown
 * and which filters were sent. Each test begins by opening the page for a service and a user with
 * given rights and waiting for the first list. It then acts through roles and names as a user
 * would. The sent filters are compared in order and in full, so an extra request fails a test just
 * as a wanting one does.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { InboxListAnswer, ServiceInboxEntry } from "../../../common/records/cases/ServiceInbox";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { last30Days } from "../../../common/utils/times/periods";
import { ADDRESS, CARDIOLOGY, MANAGER } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { openPart } from "../fixture";
import { ServiceSharedInbox } from ".";

/**
 * The 31 is the service's id. The default case and the user's managed service carry the same
 * number, which is what makes a case movable.
 */
const LIST = "post /api/admin/getHospitalDepartmentCases/31";
const HOUR = 60 * 60_000;

const specialists = [{ id: 5, name: "Ann Lee", fullname: "Ann Lee" }] as ServiceUserEntry[];
const rights = { canManageConfiguration: true, canWrite: true, canReport: true, canRead: true };

/**
 * A case posted 167.9 hours ago is just short of a week. The remaining 0.1 hour is six minutes,
 * enough for a test to run without the case passing the limit of 168.
 */
const caseOf = (fields: Partial<ServiceInboxEntry>): ServiceInboxEntry => ({
  id: 12,
  type: "TEXT",
  departmentId: 31,
  postedDate: Date.now() - 167.9 * HOUR,
  ...fields,
});

type Filter = { selectedPathwayIds: number[] | null; searchKey?: string };

/**
 * Sets up the page with the given cases. The canWrite option changes the user's right alone; the
 * service's record says true in either case, so a test can tell which of the two counts.
 */
async function open(cases: ServiceInboxEntry[], { canWrite = true } = {}) {
  // Handed back to the test, which may add to it so that the next answer offers more. The answer
  // copies the array at each request, so an addition does not alter what was answered before.
  const pathways = [
    { id: 1, name: "Clots" },
    { id: 2, name: "Anaemia" },
  ];
  const answer: InboxListAnswer = { cases, count: cases.length, pathways };
  const { dispatch, sent } = await openPart(ServiceSharedInbox, {
    [`get ${ADDRESS}`]: { department: { ...CARDIOLOGY, ...rights, specialists } },
    // As it was at the time of the request.
    [LIST]: () => ({ ...answer, pathways: [...pathways] }),
  });
  const managingServices = [{ id: 31, name: "Cardiology", canWrite }];
  dispatch({ type: "UserFetched", args: { ...MANAGER, user: { ...MANAGER.user, managingServices } } });
  // Waits for the first list. This request is also the first entry in the filters that the tests
  // compare.
  await dispatch(ServiceActions.Actions.FetchServiceInboxCases());
  return { pathways, filters: () => sent().map(([, filter]) => filter as Filter) };
}

const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * Not exact, because a tab's title may end in a count, as in "Shared inbox (1)".
 */
const tab = (name: string) => page.getByRole("tab", { name });
const rowOf = (id: number) => page.getByRole("row").filter({ has: page.getByRole("button", { name: String(id) }) });

beforeEach(() => page.viewport(1280, 900));

test("what is all ticked leaves nothing out, also of what comes newly on offer, and one box stays ticked", async () => {
  const { pathways, filters } = await open([caseOf({})]);
  const box = (name: string) => page.getByRole("checkbox", { name });
  await button("Filter By pathway").click();
  // Both boxes start ticked, so this click unticks Clots and leaves [2]. The next one would leave
  // nothing and is refused.
  await box("Clots").click();
  await box("Anaemia").click();
  await expect.element(page.getByRole("dialog").last()).toHaveTextContent("Please select at least one item");
  await button("OK").click();
  await expect.element(box("Anaemia")).toBeChecked();

  // The page still offers two pathways here. Ticking Clots makes both ticked, which is sent as
  // null, and the answer then brings a third one that is ticked too.
  pathways.push({ id: 3, name: "Leukaemia" });
  await button("Filter By pathway").click();
  await box("Clots").click();
  await expect.element(box("Leukaemia")).toBeChecked();
  // Three requests for four clicks on boxes and the opening: the refused click sent none, and null
  // went out for the full selection.
  expect(filters().map(({ selectedPathwayIds }) => selectedPathwayIds)).toEqual([null, [2], null]);
});

test("the search box shows the text in force, and a click on the open tab looks for it again", async () => {
  const { filters } = await open([caseOf({})]);
  await page.getByRole("searchbox").fill("Bell");
  await userEvent.keyboard("{Enter}");
  await tab("Worklist").click();
  await tab("Shared inbox").click();
  await tab("Shared inbox").click();
  await expect.element(page.getByRole("searchbox")).toHaveValue("Bell");
  // In order: the opening, the search, the worklist, and two clicks on the shared inbox. The
  // worklist has no search text since each list keeps its own filter.
  expect(filters().map(({ searchKey }) => searchKey)).toEqual([undefined, "Bell", undefined, "Bell", "Bell"]);
});

test("an emptied search field shows the whole list, and the days that still narrow it are named", async () => {
  const { filters } = await open([caseOf({})]);
  await button("Filter By date range").click();
  await button("Today").click();
  await page.getByRole("searchbox").fill("Bell");
  // Emptying the field sends the empty text without Enter, while "Young" is typed but not sent.
  // That is why the requests below end in "".
  await userEvent.keyboard("{Enter}{Control>}a{/Control}{Backspace}Young");
  await expect.element(page.getByRole("searchbox")).toHaveValue("Young");
  expect(filters().map(({ searchKey }) => searchKey)).toEqual([undefined, undefined, "Bell", ""]);
  // The choice of today outlasts the search, so the button names today, which is also the last of
  // the 30 days.
  await expect.element(button(`Filter By date range from ${last30Days.end}`)).toBeVisible();
});

test("a case that nobody holds is assigned once somebody is chosen, by whoever may write at its service", async () => {
  // Just case 12 qualifies: 13 already has a specialist, and 14 belongs to service 32 while the
  // user manages 31.
  await open([caseOf({}), caseOf({ id: 13, specialist: { id: 5 } }), caseOf({ id: 14, departmentId: 32 })]);
  await expect.poll(() => button("Assign").elements()).toHaveLength(1);
  await button("Assign").click();
  await expect.element(button("Confirm")).toBeDisabled();
  await page.getByRole("combobox").click();
  await page.getByTitle("Ann Lee").click();
  await button("Confirm").click();
  // Confirming the choice does not assign yet; a second dialog asks first.
  await expect
    .element(page.getByRole("dialog"))
    .toHaveTextContent("Are you sure you want to assign case 12 to Ann Lee?");
});

test("the service's own record gives nobody the right to move its cases", async () => {
  await open([caseOf({})], { canWrite: false });
  // Waits for the row, since a list that is not there yet would have no button either.
  await expect.element(rowOf(12)).toBeVisible();
  expect(button("Assign").elements()).toEqual([]);
});

const redirected = { redirectedDepartment: { id: 3, name: "Cardiology" } };
const passedOn = { clarified: true, lastResponder: { id: 5, name: "Ann Lee" } };

// Each entry gives the fields of a case, the type shown and the text of its mark, or null for no
// mark. The last one has a redirection in its summary, yet no mark: the answer before the last
// question decides, and it names no service.
test.each<[Partial<ServiceInboxEntry>, type: string, tip: string | null]>([
  [{ type: "CALL", ersStatus: "Queued" }, "e-RS", null],
  [{ ...passedOn, summary: redirected, ersStatus: "Submitted", ersReferralUbrn: "0001" }, "e-RS", "UBRN: 0001"],
  [{ subType: "Email" }, "Email to external provider", null],
  [{ subType: "PatientQuestionnaire" }, "Patient questionnaire", null],
  [
    { ...passedOn, summary: redirected, responses: [{ department: { name: "Renal" } }] },
    "dEvedude",
    "Redirected from Renal by Ann Lee",
  ],
  [
    { ...passedOn, summary: {}, request: { question: [{ answer: [redirected] }, {}] } },
    "dEvedude",
    "Redirected by Ann Lee",
  ],
  [{ ...passedOn, summary: redirected, request: { question: [{ answer: [{}] }, {}] } }, "dEvedude", null],
])("the type of %j is %j, and its mark says %j", async (fields, type, tip) => {
  await open([caseOf(fields)]);
  // The mark's own name becomes part of the cell's name, so an exact match works just for cells
  // without one.
  await expect.element(rowOf(12).getByRole("cell", { name: type, exact: tip === null })).toBeVisible();
  const marks = page.getByRole("button", { name: 'About "case 12"' });
  expect(marks.elements()).toHaveLength(tip === null ? 0 : 1);
  if (tip === null) return;
  (marks.element() as HTMLElement).focus();
  await expect.element(page.getByRole("tooltip")).toHaveTextContent(tip);
});

test("a case is marked when it has waited for a week", async () => {
  await open([caseOf({}), caseOf({ id: 13, postedDate: Date.now() - 168 * HOUR })]);
  await expect.element(rowOf(12)).toHaveTextContent("167 hours");
  await expect.element(rowOf(13)).toHaveTextContent("168 hours");
  const marks = page.getByRole("img", { name: "Longer than a week" });
  // The first check ties the marks to row 13; the count after it rules out that both sides are
  // empty.
  expect(marks.elements()).toEqual(rowOf(13).getByRole("img", { name: "Longer than a week" }).elements());
  expect(marks.elements()).toHaveLength(1);
});
