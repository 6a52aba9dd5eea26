/*
 * Renders the panel in a browser and checks which entries it shows and in what order. One full
 * case serves as the basis, and each test overrides only the parts it is about. Most tests reduce
 * the page to a list of strings through entriesOf, so an expectation reads like the panel from top
 * to bottom. Two things are checked on the page itself: that text can be marked, and how a form
 * with headings is laid out as a table.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseAnswer, CaseRecord, FurtherQuestion } from "../../../common/records/cases/CaseRecord";
import type { ReferralForm, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { ReferralAndReportsPanel } from "./ReferralAndReportsPanel";

/**
 * The extra properties are spread last, so a test can replace the Text component type as well as
 * add a position or a unit.
 */
const field = (id: number, cleanedName: string, more?: Partial<ReferralFormField>): ReferralFormField => ({
  id,
  name: cleanedName,
  cleanedName,
  componentType: "Text",
  ...more,
});
const FORM: ReferralForm = { id: 1, name: "Referral", fields: [field(1, "History")] };

const answer = (more: Partial<CaseAnswer>): CaseAnswer[] => [
  { user: { id: 8, name: "Dr Osei" }, dateCreated: "04/03/2025 9:00 AM", ...more },
];
/**
 * The id doubles as the day of the month: question 2 is dated 02/03/2025. This works for ids of
 * one digit.
 */
const question = (id: number, text: string, more?: Partial<FurtherQuestion>): FurtherQuestion => ({
  id,
  question: text,
  dateCreated: `0${id}/03/2025 9:00 AM`,
  ...more,
});

/**
 * The referral's answer sits on a field with its own id, 7, and points to field 1 of the form by
 * originalFieldId. The one entry in responses belongs to the first report, which is why that
 * report stands under Dermatology and not under the case's own Podiatry.
 */
const CASE: CaseRecord = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  hospital: "Southmead",
  department: "Podiatry",
  pathway: "Feet",
  triageHub: "East",
  doctor: { id: 2, name: "Dr Bell" },
  practice: "Hill Surgery",
  dateCreated: "01/03/2025 9:00 AM",
  inputFormTemplate: FORM,
  request: { fieldValues: [{ field: field(7, "History", { originalFieldId: 1 }), value: "A rash" }] },
  summary: {
    responder: { id: 8, name: "Dr Osei" },
    fieldValues: [
      { field: field(3, "Dose", { type: "number", unit: "mg" }), value: 5 },
      { field: field(4, "Urgent", { type: "checkbox", description: "Today" }), value: "false" },
      // Written before the answer above was changed.
      { field: field(6, "Until when?", { dependentFieldId: 4, dependentValue: "true" }), value: "Noon" },
      { field: field(8, "Advice"), value: "" },
    ],
  },
  responses: [{ department: { name: "Dermatology", hospital: "Northfield" } }],
};

/** Who wrote each entry, or its title and text. */
async function entriesOf(call: CaseRecord): Promise<string[]> {
  const { container } = await render(<ReferralAndReportsPanel call={call} dispatch={() => undefined as never} />);
  // The browser returns the matches in document order, whichever part of the selector they meet,
  // so names and answers come out in the order shown. The inner sections are the answer blocks;
  // the panel's own section is left out.
  const entries = [...container.querySelectorAll("b, section section")];
  // The child nodes are joined by a colon, so a block with the title Dose and the text 5 mg
  // becomes "Dose: 5 mg".
  return entries.map(({ childNodes }) => [...childNodes].map(({ textContent }) => textContent?.trim()).join(": "));
}

const DERMATOLOGY = "Dr Osei (Dermatology)";
const REFERRER = "Dr Bell (Hill Surgery)";
/**
 * Two of the four answers are missing on purpose: "Until when?" depends on Urgent being "true"
 * while it is "false", and Advice is empty.
 */
const REPORT = [DERMATOLOGY, "Dose: 5 mg", "Urgent: [ ] Today"];

test("the referral stands with its answers before the report", async () => {
  expect(await entriesOf(CASE)).toEqual([REFERRER, ...REPORT]);
  for (const text of ["A rash", "5 mg"]) {
    // A triple click marks a whole paragraph, which fails to select anything if the answer sits in
    // a disabled input or may not be selected.
    await page.getByText(text).tripleClick();
    expect(String(getSelection()), "can be marked").toContain(text);
  }
});

test("a report on a form with headings is read as the form has it", async () => {
  // The same place for narrow and wide layouts, so the result does not depend on the width of the
  // test browser.
  const at = (row: number, col: number) => ({ row, col, rowMobile: row, colMobile: col });
  const heading = { componentType: "StaticText" } as const;
  const acuity = field(23, "Acuity", at(2, 2));
  const fields = [
    field(21, "LEFT EYE", { ...heading, ...at(1, 1) }),
    field(22, "RIGHT EYE", { ...heading, ...at(1, 2) }),
  ];
  const template = { id: 2, name: "Report", fields: [...fields, acuity] };
  // Only Acuity has an answer. The two headings can therefore come from the template alone.
  const summary = { ...CASE.summary, template, fieldValues: [{ field: acuity, value: "6/60" }] };
  await render(<ReferralAndReportsPanel call={{ ...CASE, summary }} dispatch={() => undefined as never} />);
  const table = page.getByRole("table").element() as HTMLTableElement;
  const rows = [...table.rows].map(({ cells }) => [...cells].map(({ textContent }) => textContent?.trim()));
  // Acuity stands in column 2 and so under RIGHT EYE. The empty cell before it matters: without it
  // the value would move under the wrong eye.
  expect(rows).toEqual([
    ["LEFT EYE", "RIGHT EYE"],
    ["", "Acuity6/60"],
  ]);
  await page.getByText("6/60").tripleClick();
  expect(String(getSelection())).toContain("6/60");
});

test("a case that was redirected tells where it went, and no question that nobody asked", async () => {
  const redirected = { redirectedDepartment: { name: "Any" } };
  // Two redirections in a row. The first went to the service that answered next, the second entry
  // of responses; the second has no later response, so the case's own hospital, department and
  // pathway are named. Question 3 is unanswered but was written by the redirection, and must not
  // appear as a reply.
  const call: CaseRecord = {
    ...CASE,
    summary: { ...CASE.summary, ...redirected, fieldValues: [] },
    request: {
      question: [
        question(2, "Case redirected to Cardiology", { answer: answer(redirected) }),
        question(3, "Case redirected to Podiatry"),
      ],
    },
    responses: [
      ...(CASE.responses ?? []),
      { department: { name: "Cardiology", hospital: "Westbrook" }, pathway: { name: "Murmurs" } },
    ],
    clarified: true,
  };
  expect(await entriesOf({ ...call, inputFormTemplate: undefined })).toEqual([
    REFERRER,
    DERMATOLOGY,
    "Outcome: Redirected to:Westbrook - Cardiology - Murmurs",
    "Dr Osei (Cardiology)",
    "Outcome: Redirected to:Southmead - Podiatry - Feet(East)",
  ]);
});

// Each case replaces request as a whole, so the referral's answers go too, and no form is left
// because FORM has no static text. The answered question has no entry in responses and is expected
// under the case's own department, Podiatry.
test.each<[string, Partial<CaseRecord>, string[]]>([
  [
    "answered",
    { request: { question: [question(2, "And now?", { answer: answer({}) })] } },
    [REFERRER, "Reply: And now?", "Dr Osei (Podiatry)"],
  ],
  ["still open", { clarified: true, request: { question: [question(2, "And now?")] } }, [REFERRER, "Reply: And now?"]],
  [
    "an addendum, which nobody asked for",
    {
      clarified: true,
      isAddendum: true,
      request: { question: [question(2, "Adding", { addendumDate: "today" })] },
    } as Partial<CaseRecord>,
    [],
  ],
])("a further question, without any referral form: %s", async (_, call, entries) => {
  expect(await entriesOf({ ...CASE, ...call })).toEqual([REFERRER, ...REPORT, ...entries]);
});

test("there is no panel before anything was written", async () => {
  expect(
    await entriesOf({ id: 5, type: "CALL", status: "ASSIGNED", request: { fieldValues: null, question: null } }),
  ).toEqual([]);
});
