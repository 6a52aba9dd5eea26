/*
 * Renders previews, the banner and the history in a real browser and checks what a reader would
 * see there. The cases are built by spreading changes over CASE, so a test states only what
 * matters to it. Many tests first wait for some text to be visible and only then count elements,
 * because the count is taken once and is not retried. Screen size and print mode are set through
 * the browser itself.
 */
import { expect, test } from "vitest";
import { cdp, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { ReferralFormField } from "../../records/forms/ReferralForm";
import type { Dispatch } from "../../utils/store/buildActions";
import { ConversationList } from "../ConversationList";
import { FormField } from "../controls/FormField";
import { generateReportPages, PageHeader, ReportPreview } from ".";

const LINK = { enabled: true, serviceId: 1, serviceLabel: "Clinic", specialityCode: "S", clinicTypeCode: "C" };
/**
 * The enabled service link matters: together with an outcome marked isErs it is what holds a
 * report back in the first test.
 */
const CASE: CaseRecord = { id: 5, type: "TEXT", status: "ASSIGNED", ersServiceLink: LINK };
const ADVICE = { outcome: { id: 1, name: "Advice given" } };
const REFERRAL = { outcome: { id: 8, name: "Referral through e-RS", isErs: true } };
const FIELD: ReferralFormField = { id: 1, name: "Advice", componentType: "LongText" };
const released = { ersStatus: "Submitted", clarified: true, summary: REFERRAL };
/**
 * Has the shape of an answer to a question, with an outcome of its own, and is used for the report
 * that follows a released one.
 */
const addendum = { user: { id: 7 }, addendumDate: "02/12/2026", ...REFERRAL };

/**
 * Does nothing, so the tests cover what is drawn and not what a button sets off.
 */
const dispatch = (() => {}) as unknown as Dispatch;

// The last column says whether the note about the sent copy is expected. A draft with a referral
// through e-RS has no copy out yet, whether it has no status, is "Queued" or has "Failed". The
// draft with plain advice differs only in its outcome, which lacks isErs, and is expected to count
// as sent.
test.each<[what: string, call: Partial<CaseRecord>, isSent: boolean]>([
  ["is about to go to the e-RS outbox", { draftSummary: REFERRAL }, false],
  ["waits there", { draftSummary: REFERRAL, ersStatus: "Queued" }, false],
  ["was refused there", { draftSummary: REFERRAL, ersStatus: "Failed" }, false],
  ["was released", { summary: REFERRAL, ersStatus: "Submitted" }, true],
  ["is added to a released one", { ...released, request: { question: [{ answer: [addendum] }] } }, true],
  ["goes to its referrer at once", { draftSummary: ADVICE }, true],
])("who has a copy of a report that %s", async (_what, more, isSent) => {
  const call = { ...CASE, ...more };
  await render(<ReportPreview call={call} pages={generateReportPages(call, true)} includeDraft dispatch={dispatch} />);
  // Without this wait, the rows that expect no note would also pass on a page that has not been
  // drawn yet.
  await expect.element(page.getByText("Outcome:").first()).toBeVisible();
  expect(page.getByText("A copy of this report has been sent to:").elements().length > 0).toBe(isSent);
});

test("copies of the last report count for none that is still being written", async () => {
  const answer = { user: { id: 7 }, ...ADVICE };
  const request = { question: [{ question: "And now?", answer: [answer] }] };
  // The case has a finished summary and, in its question, a further answer that is shown as a
  // draft first. Mail accounts may appear only after the second render, which leaves the drafts
  // out. The expected mask has eight asterisks for the four letters of "ward", so it does not give
  // away the length of the name.
  const call = { ...CASE, clarified: true, summary: ADVICE, request, ccEmailAddresses: ["ward@nhs.net"] };
  const pages = generateReportPages(call, true);
  const { rerender } = await render(<ReportPreview call={call} pages={pages} includeDraft dispatch={dispatch} />);
  await expect.element(page.getByText("A copy of this report has been sent to:")).toBeVisible();
  expect(page.getByText("Email accounts:").elements()).toEqual([]);
  await rerender(<ReportPreview call={call} dispatch={dispatch} />);
  await expect.element(page.getByText("Email accounts: ********@nhs.net")).toBeVisible();
});

test.each([
  ["Review Date", "final report", {}],
  ["Date", "report that passed the case on", { redirectedDepartment: { name: "Cardiology" } }],
])("the date of an outcome stands below it as its %s, in a %s and in the history", async (label, _page, more) => {
  // A null label must fall back to "Date", which is what the second row checks.
  const outcome = { name: "Review by the GP", dateLabel: label === "Date" ? null : label };
  const summary = { outcome, outcomeDate: "03/04/2030 10:00 am", fieldValues: [{ field: FIELD }], ...more };
  const call = { ...CASE, summary };
  await render(
    <>
      <ReportPreview call={call} dispatch={dispatch} />
      <ConversationList call={call} dispatch={dispatch} />
    </>,
  );
  // The report is found as an article and the history as a list item. The expected text has no
  // space between "GP" and the label because they stand in separate elements whose texts are
  // joined directly.
  for (const place of ["article", "listitem"] as const) {
    const shown = page.getByRole(place).filter({ hasText: "Outcome:" });
    await expect.element(shown).toHaveTextContent(`Outcome: Review by the GP${label}: 03/04/2030 10:00 am`);
  }
});

test.each([
  ["a verified number is", "Verified", "943-476-5919"],
  ["the system's own number is not", "Uncoded", "P000000079"],
])("%s shown as the patient's NHS number", async (_what, type, nhsNumber) => {
  const patient = { type, patientRecord: { id: 1, patient: { id: 1 }, fullName: "Ann Bell", nhsNumber } };
  const call = { ...CASE, patient, summary: ADVICE };
  const answered = { ...call, subType: "PatientQuestionnaire", questionnaire: { status: "Completed" } } as CaseRecord;
  await render(
    <>
      <PageHeader call={call} />
      <ReportPreview call={call} dispatch={dispatch} />
      <ReportPreview call={answered} dispatch={dispatch} />
    </>,
  );
  // The pattern ignores case in order to match both "NHS NO:" in the banner and "NHS number:" in
  // the reports.
  await expect.element(page.getByText(/^NHS n/i).first()).toBeVisible();
  // Three components are rendered and each must show a verified number once. An unverified one
  // must be in none of them, so the expected count is 0.
  expect(page.getByText(nhsNumber).elements()).toHaveLength(type === "Verified" ? 3 : 0);
});

test("a report says that it knows no contact of the patient's, and the banner above a case leaves the field out", async () => {
  const patientRecord = { id: 1, patient: { id: 1 }, fullName: "Ann Bell", nhsNumber: "943-476-5919" };
  const call = { ...CASE, patient: { type: "Verified", patientRecord }, summary: ADVICE };
  await render(
    <>
      <PageHeader call={call} />
      <ReportPreview call={call} dispatch={dispatch} />
    </>,
  );
  await expect.element(page.getByRole("article").getByText("Contact details:")).toBeVisible();
  // The count covers the whole page. As the article is already known to hold the label, a total of
  // one proves that the banner does not.
  expect(page.getByText("Contact details:").elements()).toHaveLength(1);
});

test("a sheet of paper has the form's columns, though it is no wider than a phone's screen", async () => {
  // At a desk both fields share row 1, in columns 1 and 2. On a phone they have rows 1 and 2, so
  // the number of table rows tells which layout is in use.
  const fields = [1, 2].map((id) => ({ ...FIELD, id, row: 1, col: id, rowMobile: id, colMobile: 1 }));
  const fieldValues = fields.map((field) => ({ field, value: "None" }));
  const call = { ...CASE, summary: { ...ADVICE, template: { id: 3, name: "Report", fields }, fieldValues } };
  await page.viewport(600, 800);
  await render(<ReportPreview call={call} dispatch={dispatch} />);
  const rows = page.getByRole("table").getByRole("row");
  // A visible second row confirms the phone layout at this width, so the single row expected in
  // print is a real change.
  await expect.element(rows.nth(1)).toBeVisible();
  // Sent over the browser's debugging protocol, as the page cannot switch itself to print. The
  // setting would outlast the test, so it is reset even if the check fails.
  await cdp().send("Emulation.setEmulatedMedia", { media: "print" });
  try {
    await expect.poll(() => rows.elements().length).toBe(1);
  } finally {
    await cdp().send("Emulation.setEmulatedMedia", { media: "" });
  }
});

test("on phones an answer stands below its heading, also if its question has a place at a desk alone", async () => {
  // Gives the desk rows 1, 2, 4 and 3 and the phone rows 1, 2, 3 and none. "Pain" has only its
  // desk row 3 to go by, which lies between "Sight" in row 2 and "RIGHT EYE" in row 4, and that is
  // where it must appear on the phone.
  const asked = ["LEFT EYE", "Sight", "RIGHT EYE", "Pain"].map((name, index): ReferralFormField => {
    const [row, rowMobile] = name === "Pain" ? [3, null] : [index < 2 ? index + 1 : 4, index + 1];
    const componentType = name.endsWith("EYE") ? "StaticText" : "LongText";
    return { id: index, name, componentType, row, col: 1, rowMobile, colMobile: 1 };
  });
  const fieldValues = asked.map((field) => ({ field, value: "None" }));
  const call = { ...CASE, summary: { ...ADVICE, template: { id: 3, name: "Report", fields: asked }, fieldValues } };
  await page.viewport(390, 800);
  await render(<ReportPreview call={call} dispatch={dispatch} />);
  await expect.element(page.getByRole("table")).toHaveTextContent(/LEFT EYE.*Sight.*Pain.*RIGHT EYE/);
});

test("advice and answers keep their lines where nobody knows the page's styles, as in a letter", async () => {
  const text = "Rest.\n\nDrink a lot.";
  const call = { ...CASE, summary: { ...ADVICE, fieldValues: [{ field: FIELD, value: text }] } };
  await render(
    <>
      <ReportPreview call={call} dispatch={dispatch} />
      <FormField.LongText name="Answer" componentType="LongText" readonly value={text} />
    </>,
  );
  const texts = page.getByText("Drink a lot.").elements();
  // A bare element stands in for the letter. It has to be in the document, because innerText
  // reflects line breaks only for rendered elements; breaks made by a style on the original
  // element would be lost here, whereas those in the markup survive.
  const letter = document.body.appendChild(document.createElement("div"));
  const copies = texts.map((written) => {
    letter.innerHTML = written.innerHTML;
    // biome-ignore lint/performance/useDomNodeTextContent: only this one tells lines apart
    return letter.innerText.trim();
  });
  letter.remove();
  // Two copies are expected, one from the report and one from the read-only field, each with its
  // blank line intact.
  expect(copies).toEqual([text, text]);
});
