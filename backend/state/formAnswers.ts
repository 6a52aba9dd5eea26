import type { FieldAnswer, FieldValue, ReferralForm } from "../../src/js/common/records/ReferralForm";

/** The fields that have an answer, found by the field's id. */
export function answersOn(
  form: ReferralForm | null | undefined,
  answerTo: (id: string) => FieldAnswer | undefined,
): FieldValue[] {
  return (form?.fields ?? []).flatMap((field) => {
    const value = answerTo(String(field.id)) ?? "";
    return value === "" ? [] : [{ field, value }];
  });
}
