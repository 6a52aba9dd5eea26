/*
 * Checks what an answer starts from, and when it counts as a mere repetition of the last report.
 * Both tables run through `callWith`, which builds a case from one answer per question and lets a
 * row override parts of it. A row with `undefined` as its last answer stands for a question that
 * has nothing saved yet.
 */
import { expect, test } from "vitest";
import type { CaseAnswer, ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { FieldValue, ReferralForm, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { withAnswer } from "../../../common/utils/cases/referralForm";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { getCallInitData, repeatsLastReport } from "./getCallInitData";

const field = (id: number, more: Partial<ReferralFormField> = {}): ReferralFormField => ({
  id,
  componentType: "Text",
  ...more,
});
const form = (id: number, fields: ReferralFormField[]): ReferralForm => ({ id, name: `Form ${id}`, fields });
/**
 * Answers field 11 unless `to` gives the field another id.
 */
const said = (value: string, to: Partial<ReferralFormField> = {}): FieldValue => ({
  value,
  textValue: value,
  field: field(11, to),
});

/**
 * Field 12 gets no answer in these rows, so its "Yes" comes from the first line of its
 * description.
 */
const REPORT = form(1, [field(11), field(12, { componentType: "Radios", description: "Yes\nNo" })]);
const ADVICE: ReportOutcome = { id: 3, name: "Advice" };
/**
 * Field 21 names 11 as its original, yet its row expects no value: an answer to 11 is not carried
 * over in this direction. The row with field 7 shows the direction that does work.
 */
const PLAN: ReportOutcome = { id: 4, name: "Plan", form: form(2, [field(21, { originalFieldId: 11 })]) };
const CARDIOLOGY = { id: 9, name: "Cardiology" };
const HEART: ReportOutcome = { id: 5, name: "Heart first", redirectService: { department: CARDIOLOGY } };
const user = { id: 1 };
const target = { draftRedirectedDepartment: { id: 9 }, draftRedirectedPathway: { id: 91 } };

const SINCE: CaseAnswer = { user, outcome: ADVICE, fieldValues: [said("Said since")] };
/**
 * It replaces the whole `request` that `callWith` builds, so the answers in a row that uses it
 * don't reach the case. The redirected department on the closed answer is what leaves nothing to
 * start from.
 */
const PASSED_ON: Partial<OpenCase> = {
  request: { question: [{ answer: [{ ...SINCE, redirectedDepartment: { id: 7, name: "Dermatology" } }] }, {}] },
};

/**
 * Each row holds its name, the answers by question, the overrides, the expected outcome id and the
 * expected field values in form order.
 */
const STARTS: [string, (CaseAnswer | undefined)[], Partial<OpenCase>, unknown, unknown[]][] = [
  ["a first question", [undefined], {}, undefined, ["Reported", "Yes"]],
  ["a question after an answer", [SINCE, undefined], {}, 3, ["Said since", "Yes"]],
  ["a redirection's next service", [SINCE, undefined], PASSED_ON, undefined, [undefined, "Yes"]],
  ["a service that has sent the question on", [SINCE, undefined], { departmentId: 9 }, undefined, [undefined, "Yes"]],
  ["a saved answer", [{ user, outcome: ADVICE, fieldValues: [said("Saved")] }], {}, 3, ["Saved", "Yes"]],
  ["an answer that nobody has written on", [{ fieldValues: [said("Not mine")] }], {}, undefined, ["Reported", "Yes"]],
  [
    "an answer to the field's original",
    [{ user, fieldValues: [said("Old", { id: 7, originalFieldId: 11 })] }],
    {},
    undefined,
    ["Old", "Yes"],
  ],
  ["an outcome with a form of its own", [{ user, outcome: PLAN }], {}, 4, [undefined]],
  ["a redirection", [{ user, outcome: HEART, ...target }], {}, 5, ["Reported", "Yes"]],
  ["a redirection that leads nowhere yet", [{ user, outcome: HEART }], {}, undefined, ["Reported", "Yes"]],
  [
    "one that the service no longer offers",
    [{ user, outcome: HEART, ...target }],
    { specialistOutcomes: [] },
    undefined,
    ["Reported", "Yes"],
  ],
  [
    "a free redirection, whose target is chosen again",
    [{ user, outcome: { id: "reassign" }, fieldValues: [said("For you")], ...target }],
    {},
    "reassign",
    ["For you", "Yes"],
  ],
];

/**
 * `more` is spread last and therefore wins. By default the last response comes from department 7,
 * the case's own, so its report counts as the service's own; a row with `departmentId` 9 breaks
 * that match.
 */
const callWith = (answers: (CaseAnswer | undefined)[], more: Partial<OpenCase> = {}) =>
  ({
    id: 1,
    type: "TEXT",
    status: "COMPLETED",
    departmentId: 7,
    outputFormTemplate: REPORT,
    specialistOutcomes: [ADVICE, PLAN, HEART],
    summary: { fieldValues: [said("Reported")] },
    request: { question: answers.map((answer) => ({ answer: answer && [answer] })) },
    responses: [{ department: { id: 7 } }],
    ...more,
  }) as OpenCase;

test.each(STARTS)("%s", (_start, answers, more, outcomeId, values) => {
  const { outcome, form: started, reassignment } = getCallInitData(callWith(answers, more));
  expect(outcome?.id).toBe(outcomeId);
  expect(
    started
      ?.get("fields")
      .map((each) => each.get("value"))
      .toArray(),
  ).toEqual(values);
  // Department 9 is expected back where the first answer saved it, even if the outcome is no
  // longer offered. A free redirection saves it too but must come back without it.
  const savedTarget = outcomeId === "reassign" ? undefined : answers[0]?.draftRedirectedDepartment?.id;
  expect(reassignment?.departmentId).toBe(savedTarget);
});

// `typed` is what gets written into field 11. `undefined` leaves the form as it started, whereas
// an empty string is a real change that clears the text.
test.each<[string, (CaseAnswer | undefined)[], Partial<OpenCase>, string | undefined, boolean]>([
  ["untouched", [SINCE, undefined], {}, undefined, true],
  ["saved as it was", [SINCE, { user, fieldValues: [said("Said since")] }], {}, undefined, true],
  ["written anew", [SINCE, undefined], {}, "Histology shows a melanoma.", false],
  ["emptied", [SINCE, undefined], {}, "", false],
  ["another service's first", [SINCE, undefined], PASSED_ON, undefined, false],
])("an answer that is %s", (_how, answers, more, typed, repeats) => {
  const call = callWith(answers, more);
  const { form, ...answer } = getCallInitData(call);
  const written = typed === undefined || !form ? form : withAnswer(form, { id: 11, value: typed });
  expect(repeatsLastReport(call, { ...answer, form: written })).toBe(repeats);
});
