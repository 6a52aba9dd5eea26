import type { FieldAnswer, FieldValue, ReferralForm } from "../../src/js/common/records/ReferralForm";

/** Found by the field's id. */
export type Answers = (fieldId: string) => FieldAnswer | undefined;

/** The form's fields that have an answer. */
export function answersOn(form: ReferralForm | null | undefined, answers: Answers): FieldValue[] {
  return (form?.fields ?? []).flatMap((field) => {
    const value = answers(String(field.id)) ?? "";
    return value === "" ? [] : [{ field, value }];
  });
}
