/*
 * Runs the table's cells in a real browser and checks their text, icons and callbacks. `show`
 * builds a case from a few fields, renders one cell inside a clickable row and returns the visible
 * text. The row's click handler is a shared mock, which lets the tests tell whether a click on a
 * control also reached the row. Tables of cases cover what is displayed; the later tests go
 * through dialogs, confirmation and ratings.
 */
import type { ComponentType } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseListEntry, CasePatient } from "../../records/cases/CaseRecord";
import type { PatientRecord } from "../../records/patients/PatientRecord";
import { styled } from "../../utils/screen/styled";
import { persist } from "../../utils/store/persistent";
import {
  AddQuestionCell,
  ClassifyCPDCell,
  DisplayStatusCell,
  OutcomeCell,
  PatientNameCell,
  RatingCell,
  ReportCell,
  SpecialistCell,
  SpecialistOutcomeCell,
  SpecialityCell,
} from ".";

type Fields = Partial<CaseListEntry>;

/**
 * A failed delivery to an outside hospital, which turns the status of its case into "Not
 * delivered".
 */
const LOST = { email: "eyes@nhs.net", type: "TO", status: "Undelivered" } as const;

const Row = styled("div", undefined);
const onRowClick = vi.fn();

// Both are shared between tests: calls would add up, and the card test leaves a narrow screen
// behind.
beforeEach(async () => {
  onRowClick.mockClear();
  await page.viewport(1280, 800);
});

/** The cell in a row of its own; gives back its text. */
async function show(Cell: unknown, fields: Fields, entries: object = {}): Promise<string> {
  // The cells take different props, so the cast lets one helper render them all.
  const AnyCell = Cell as ComponentType<{ rowData: object; metadata: object }>;
  // By default this is a completed text case with the id 7. The given fields are spread last, so
  // they win, and an explicit undefined even removes a default, as one case does with
  // `departmentId`.
  const raw = persist<CaseListEntry>({ id: 7, type: "TEXT", status: "COMPLETED", departmentId: 1, ...fields });
  const { container } = await render(
    <Row onClick={onRowClick}>
      <AnyCell rowData={{ raw }} metadata={{ columnName: "id", ...entries }} />
    </Row>,
  );
  // biome-ignore lint/performance/useDomNodeTextContent: the width of the screen decides which words are shown
  return container.innerText.trim();
}

/**
 * A report with an outcome of its own, on which several tests build.
 */
const REPORT = { outcome: { id: 3, name: "Advice given" } };

// Goes from a read report to none at all. An expired questionnaire gets another icon than one that
// is still open.
test.each<[Fields, icon: string]>([
  [{ summary: { readByRequester: true }, doctor: { id: 1, name: "Amelia Hart" } }, "Report"],
  [{ summary: {} }, "Unread report"],
  [{ type: "HISTORICAL" }, "Historical case"],
  [{ subType: "PatientQuestionnaire" }, "Patient questionnaire"],
  [{ subType: "PatientQuestionnaire", questionnaire: { id: 1, isExpired: true } }, "Link expired"],
  [{}, "No report yet"],
])("the report of %j is the icon %j", async (fields, icon) => {
  const onReadReport = vi.fn();
  await show(ReportCell, fields, { onReadReport });
  // Only a report that was read has a tooltip, which names the doctor.
  const isRead = Boolean(fields.summary?.readByRequester);
  expect(document.querySelector("[title]")?.getAttribute("title") ?? "").toBe(
    isRead ? "Report read by Amelia Hart" : "",
  );

  // The name must match exactly, because "Report" is also a part of "Unread report".
  await page.getByRole("img", { name: icon, exact: true }).click();
  // With a report, the click opens it and stops there; without one, the icon is no control and the
  // row gets the click.
  expect([onReadReport.mock.calls.length, onRowClick.mock.calls.length]).toEqual(fields.summary ? [1, 0] : [0, 1]);
});

test.each([true, false])(
  "a queued report keeps the click from the row, and is taken back if it can be (%s)",
  async (can) => {
    const onCancelSubmission = vi.fn();
    await show(ReportCell, { summaryQueued: true }, can ? { onCancelSubmission } : {});
    await page.getByRole("img").click();
    // The row's count is 0 in both runs: the click is held back even when there is no callback to
    // cancel with.
    expect([onCancelSubmission.mock.calls.length, onRowClick.mock.calls.length]).toEqual([can ? 1 : 0, 0]);
  },
);

const RECORD = { firstName: "Ann", surname: "Bell", dateOfBirth: "1975-03-05" } as PatientRecord;

// A verified patient shows the NHS number in groups of 3, 3 and 4 digits, an uncoded one only the
// date of birth. Without a record the first name stands alone over a dash, and an anonymised
// patient goes by the requester's case ID.
test.each<[patient: CasePatient | undefined, more: Fields, shown: string]>([
  [{ type: "Verified", nhsNumber: "9434765919", patientRecord: RECORD }, {}, "Ann BELL\n05 Mar 1975, 943-476-5919"],
  [{ type: "Uncoded", nhsNumber: "9434765919", patientRecord: RECORD }, {}, "Ann BELL\n05 Mar 1975"],
  [{ type: "Verified", firstName: "Ann" }, {}, "Ann\n-"],
  [{ type: "Anonymised" }, { requesterCaseId: "NW-7" }, "Anonymised patient\nCase ID: NW-7"],
  [undefined, {}, "-"],
])("the patient %j (%j) goes by %j", async (patient, more, shown) => {
  expect(await show(PatientNameCell, { patient, ...more })).toBe(shown);
});

// Outcomes of answers to further questions come before the report's, and the last one counts:
// "Seen" then "Treated" gives "Treated". If the last question has no answer yet, the report's own
// outcome is shown, even though an earlier question had one.
test.each<[Fields, shown: string]>([
  [
    {
      summary: REPORT,
      request: { question: [{ answer: [{ outcome: { name: "Seen" } }, { outcome: { name: "Treated" } }] }] },
    },
    "Treated",
  ],
  [{ summary: REPORT, request: { question: [{ answer: [{ outcome: { name: "Seen" } }] }, {}] } }, "Advice given"],
  [{ summary: REPORT, isExternalHospital: true }, "No outcome in Vornalix because case referred via email"],
  [{ summary: {} }, "-"],
])("the outcome of %j is %j", async (fields, shown) => {
  // Line breaks depend on the layout, so runs of white space are reduced to one space before
  // comparing.
  expect((await show(SpecialistOutcomeCell, fields)).replace(/\s+/g, " ")).toBe(shown);
});

// Neighbouring rows often differ in one field that decides the text. A video case in CREATED is
// "Call not connected", but with a specialist it is "With specialist"; a clarified report goes
// back to the specialist unless it is an addendum.
test.each<[cell: unknown, Fields, shown: string]>([
  [SpecialistCell, { request: { question: [{}] } }, "redirected"],
  [SpecialistCell, {}, "unassigned"],
  [SpecialistCell, { type: "HISTORICAL", specialist: { id: 4, name: "Ines Moreau" } }, "-"],
  [SpecialityCell, { department: "Dermatology", pathway: "Moles", triageHub: "North" }, "Moles（North）\nDermatology"],
  [SpecialityCell, { department: "Dermatology" }, "Dermatology"],
  [DisplayStatusCell, {}, "Awaiting specialist"],
  [DisplayStatusCell, { type: "TEXT", status: "ASSIGNED", specialistId: 4 }, "With specialist"],
  [DisplayStatusCell, { type: "VIDEO", status: "ASSIGNED", specialistId: 4 }, "In a call"],
  [DisplayStatusCell, { type: "CALL", status: "TERMINATED" }, "Call not connected"],
  [DisplayStatusCell, { type: "VIDEO", status: "CREATED" }, "Call not connected"],
  [DisplayStatusCell, { type: "VIDEO", status: "CREATED", specialistId: 4 }, "With specialist"],
  [DisplayStatusCell, { summary: {}, clarified: true, specialistId: 4 }, "With specialist"],
  [DisplayStatusCell, { summary: {} }, "Answered"],
  [DisplayStatusCell, { summary: {}, clarified: true, isAddendum: true, specialistId: 4 }, "Answered"],
  [DisplayStatusCell, { isExternalHospital: true, externalHospitalEmails: [LOST] }, "Not delivered"],
  [DisplayStatusCell, { departmentId: undefined, questionnaire: { id: 1, isExpired: true } }, "Link expired"],
])("%o shows %j as %j", async (cell, fields, shown) => {
  expect(await show(cell, fields)).toBe(shown);
});

test("on a card the service comes with its labels", async () => {
  // At this width cases are cards, where the same values are worded differently.
  await page.viewport(390, 800);
  const fields = { department: "Dermatology", pathway: "Moles", triageHub: "North" };
  expect(await show(SpecialityCell, fields)).toBe("Service: Dermatology Pathway: Moles (North)");
});

const DAY = 24 * 60 * 60_000;

// One day after the report the button is there, after three it is gone, so the limit lies
// somewhere between.
test.each([
  [1, true],
  [3, false],
])("%i days after the report it can be asked about: %s", async (days, can) => {
  const onShowFurtherQuestion = vi.fn();
  await show(AddQuestionCell, { summarySubmittedTimestamp: Date.now() - days * DAY }, { onShowFurtherQuestion });
  expect(page.getByTitle("Add Further Questions").elements()).toHaveLength(can ? 1 : 0);
});

test("an outcome that takes no comment offers nothing, one that has a comment is marked", async () => {
  const entries = { onCommentOutcome: vi.fn(), dispatch: vi.fn() };
  // The same outcome as the report's, now marked as open to comments; this is what turns the dash
  // into a button.
  const specialistOutcomes = [{ ...REPORT.outcome, commentable: true }];
  expect(await show(OutcomeCell, { summary: REPORT }, entries)).toBe("-");
  await show(OutcomeCell, { summary: REPORT, specialistOutcomes, requesterComment: "Seen today" }, entries);
  expect(document.querySelectorAll("button .dot")).toHaveLength(1);
});

// React passes events from a dialog up through the components that rendered it, even if its
// elements are elsewhere in the page. Clicks inside it would therefore reach the row unless the
// cell stops them.
test("the transport dialog is no part of the row that opened it", async () => {
  await show(OutcomeCell, {}, { onAttachTransportOption: vi.fn(), dispatch: vi.fn() });
  await page.getByTitle("Arrange transport").click();
  await page.getByText("Does your patient really need an ambulance?").click();
  await page.getByRole("button", { name: "Close" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(onRowClick).not.toHaveBeenCalled();
});

test("a case is filed once that is confirmed", async () => {
  // The first question is declined and later ones are accepted, so of the two choices below only
  // "Case Study" may be filed.
  const confirm = vi.spyOn(window, "confirm").mockReturnValueOnce(false).mockReturnValue(true);
  const onDorpCPD = vi.fn();
  await show(ClassifyCPDCell, { summary: REPORT, specialistId: 4 }, { onDorpCPD });
  const choice = page.getByRole("combobox", { name: "Classify into CPD" });
  await userEvent.selectOptions(choice, "Emergency Treatment");
  await userEvent.selectOptions(choice, "Case Study");
  expect(confirm.mock.calls).toEqual([
    ["Classify this case into Emergency Treatment"],
    ["Classify this case into Case Study"],
  ]);
  expect(onDorpCPD.mock.calls).toMatchObject([[{ id: 7, summary: REPORT, cpdState: "CASESTUDY" }]]);
  await expect.element(choice).toHaveValue("");
});

test("a refused rating gives way to the one that holds", async () => {
  // Refuses five stars and accepts any other rating, by resolving to false or true.
  const onRateCase = vi.fn(async (_id: unknown, rating: number) => rating !== 5);
  await show(RatingCell, { specialistId: 4, summary: REPORT, rating: 2 }, { onRateCase });
  const stars = (count: number) => page.getByRole("radio", { name: `${count} stars` });

  // The row's own rating stays 2 throughout. The first refusal falls back to that 2; after 3 is
  // accepted, the second refusal must fall back to 3, so the cell has to remember the last
  // accepted rating.
  await stars(5).click();
  await expect.element(stars(2)).toBeChecked();
  await stars(3).click();
  await stars(5).click();
  await expect.element(stars(3)).toBeChecked();
  expect(onRateCase.mock.calls).toEqual([
    [7, 5],
    [7, 3],
    [7, 5],
  ]);
});
