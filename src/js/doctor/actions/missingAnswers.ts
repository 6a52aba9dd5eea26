/*
 * Finds what still has to be answered in a form, judging each field first by itself and then by
 * the other answers.
 */
import type { ReferralForm, ReferralFormField } from "../../common/records/forms/ReferralForm";
import { checkIfShowByDependentField } from "../../common/utils/dependentFieldUtil";

const NO_QUESTIONS = ["StaticText", "FileUpload", "ThankPageText"];

/** The required fields that are shown and have no answer. 0 is one. */
export function missingAnswers(form: ReferralForm | null | undefined): ReferralFormField[] {
  // The second filter needs this whole list, because the answer that hides a field may belong to
  // one that the first filter dropped.
  const fields = form?.fields ?? [];
  return fields
    .filter(({ required, componentType, value }) => required && !NO_QUESTIONS.includes(componentType) && isEmpty(value))
    .filter((field) => checkIfShowByDependentField(field, fields));
}

/**
 * 0 is tested first, since !0 would make it empty; false and "  " are empty.
 */
const isEmpty = (value: unknown): boolean =>
  value === 0 ? false : !value || (typeof value === "string" && value.trim() === "");
