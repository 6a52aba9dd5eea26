import type { FieldAnswer } from "../../common/records/forms/ReferralForm";

/** Asked before another outcome takes away the form that was being filled in. */
export const FIELDS_WILL_BE_CLEARED = {
  message: "All fields will be cleared because you have changed the outcome. Would you like to continue?",
};

/** Whether there is anything to lose with the form. */
export function hasAnswers(fields: { value?: FieldAnswer }[] = []): boolean {
  return fields.some(({ value }) => value || value === 0);
}
