import type { FieldAnswer, FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { isSameField } from "../../../src/js/common/utils/cases/isSameField";
import { checkIfShowByDependentField } from "../../../src/js/common/utils/dependentFieldUtil";

/** Found by the field's id. */
export type Answers = (fieldId: string) => FieldAnswer | undefined;

/** The form's fields that have an answer; in a draft also those that were emptied. */
export function answersOn(form: ReferralForm | null | undefined, answers: Answers, isDraft = false): FieldValue[] {
  return (form?.fields ?? []).flatMap((field) => {
    const value = answers(String(field.id)) ?? "";
    return value === "" && !isDraft
      ? []
      : [{ field, value, ...(field.valueField && { [field.valueField]: String(value) }) }];
  });
}

/** What was answered on another version of the form, or on the one that it was copied from. */
export function carriedOver(form: ReferralForm | undefined, former: FieldValue[]): FieldValue[] {
  const answers = form?.fields.map((field): [string, FieldAnswer | undefined] => {
    const answer = former.find((one) => isSameField(one.field, field));
    return [String(field.id), answer?.value];
  });
  const byField = new Map(answers);
  return answersOn(form, (fieldId) => byField.get(fieldId));
}

/** Without those to questions that are no longer asked, since another answer was changed. */
export const shownAnswers = (given: FieldValue[]): FieldValue[] =>
  given.filter((answer) => checkIfShowByDependentField(answer, given));

const SHOWN_ONLY = ["StaticText", "FileUpload", "ThankPageText"];

/** Nothing that has to be answered was left out. */
export function isComplete(form: ReferralForm | undefined, given: FieldValue[]): boolean {
  const isAnswered = (id: unknown) => given.some(({ field, value }) => field.id === id && String(value).trim() !== "");
  return (form?.fields ?? [])
    .filter((field) => field.required && !SHOWN_ONLY.includes(field.componentType))
    .every((field) => isAnswered(field.id) || !checkIfShowByDependentField(field, given));
}
