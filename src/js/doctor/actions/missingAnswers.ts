import type { ReferralForm, ReferralFormField } from "../../common/records/forms/ReferralForm";
import { checkIfShowByDependentField } from "../../common/utils/dependentFieldUtil";

const NO_QUESTIONS = ["StaticText", "FileUpload", "ThankPageText"];

/** The required fields that are shown and have no answer. 0 is one. */
export function missingAnswers(forms: (ReferralForm | null | undefined)[]): ReferralFormField[] {
  const shownBy = forms[0]?.fields ?? [];
  return forms
    .flatMap((form) => form?.fields ?? [])
    .filter(({ required, componentType, value }) => required && !NO_QUESTIONS.includes(componentType) && isEmpty(value))
    .filter((field) => checkIfShowByDependentField(field, shownBy));
}

const isEmpty = (value: unknown): boolean =>
  value === 0 ? false : !value || (typeof value === "string" && value.trim() === "");
