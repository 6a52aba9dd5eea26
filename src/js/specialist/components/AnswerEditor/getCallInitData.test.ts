import { expect, test } from "vitest";
import type { CaseAnswer, ReportOutcome } from "../../../common/records/CaseRecord";
import type { FieldValue, ReferralForm, ReferralFormField } from "../../../common/records/ReferralForm";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { getCallInitData } from "./getCallInitData";

const field = (id: number, more: Partial<ReferralFormField> = {}): ReferralFormField => ({
  id,
  componentType: "Text",
  ...more,
});
const form = (id: number, fields: ReferralFormField[]): ReferralForm => ({ id, name: `Form ${id}`, fields });
const said = (value: string, to: Partial<ReferralFormField> = {}): FieldValue => ({
  value,
  textValue: value,
  field: field(11, to),
});

const REPORT = form(1, [field(11), field(12, { componentType: "Radios", description: "Yes\nNo" })]);
const ADVICE: ReportOutcome = { id: 3, name: "Advice" };
const PLAN: ReportOutcome = { id: 4, name: "Plan", form: form(2, [field(21, { originalFieldId: 11 })]) };
const CARDIOLOGY = { id: 9, name: "Cardiology" };
const HEART: ReportOutcome = { id: 5, name: "Heart first", redirectService: { department: CARDIOLOGY } };
const user = { id: 1 };
const target = { draftRedirectedDepartment: { id: 9 }, draftRedirectedPathway: { id: 91 } };

const STARTS: [string, (CaseAnswer | undefined)[], Partial<OpenCase>, unknown, unknown[]][] = [
  ["a first question", [undefined], {}, undefined, ["Reported", "Yes"]],
  ["a question after an answer", [{ user, outcome: ADVICE }, undefined], {}, 3, ["Reported", "Yes"]],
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

test.each(STARTS)("%s", (_start, answers, more, outcomeId, values) => {
  const call = {
    id: 1,
    type: "TEXT",
    status: "COMPLETED",
    outputFormTemplate: REPORT,
    specialistOutcomes: [ADVICE, PLAN, HEART],
    summary: { fieldValues: [said("Reported")] },
    request: { question: answers.map((answer) => ({ answer: answer && [answer] })) },
    ...more,
  } as OpenCase;
  const { outcome, form: started, reassignment } = getCallInitData(call);
  expect(outcome?.id).toBe(outcomeId);
  expect(
    started
      ?.get("fields")
      .map((each) => each.get("value"))
      .toArray(),
  ).toEqual(values);
  const savedTarget = outcomeId === "reassign" ? undefined : answers[0]?.draftRedirectedDepartment?.id;
  expect(reassignment?.departmentId).toBe(savedTarget);
});
