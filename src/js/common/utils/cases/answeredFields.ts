import type { FieldValue, ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { isSameField } from "./isSameField";

export type AnsweredField = ReferralFormField & { answer?: FieldValue };

/** A form's fields, each with what was answered to it there or on a copy. */
export const answeredFields = (form: ReferralForm | null | undefined, answers: FieldValue[]): AnsweredField[] =>
  (form?.fields ?? []).map((field) => {
    const answer = answers.find((one) => isSameField(one.field, field));
    return { ...field, value: answer?.value, answer };
  });
