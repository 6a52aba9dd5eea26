import type { FieldAnswer, FieldValue, ReferralForm } from "../../../src/js/common/records/ReferralForm";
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

/** What was answered on another version of the form. */
export function carriedOver(form: ReferralForm | undefined, former: FieldValue[]): FieldValue[] {
  return answersOn(
    form,
    (fieldId) => former.find(({ field }) => [field.id, field.originalFieldId].map(String).includes(fieldId))?.value,
  );
}

const SHOWN_ONLY = ["StaticText", "FileUpload", "ThankPageText"];

/** Nothing that has to be answered was left out. */
export function isComplete(form: ReferralForm | undefined, given: FieldValue[]): boolean {
  const isAnswered = (id: unknown) => given.some(({ field, value }) => field.id === id && String(value).trim() !== "");
  return (form?.fields ?? [])
    .filter((field) => field.required && !SHOWN_ONLY.includes(field.componentType))
    .every((field) => isAnswered(field.id) || !checkIfShowByDependentField(field, given));
}
