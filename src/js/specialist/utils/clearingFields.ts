import type { FieldValue } from "../../common/records/forms/ReferralForm";
import { optionsOf } from "../../common/utils/cases/referralForm";

/** Asked before another outcome takes away the form that was being filled in. */
export const FIELDS_WILL_BE_CLEARED = {
  message: "All fields will be cleared because you have changed the outcome. Would you like to continue?",
};

/** Whether there is anything to lose with the form. */
export function hasAnswers(answers: Pick<FieldValue, "field" | "value">[] = []): boolean {
  return answers.some((answer) => (answer.value || answer.value === 0) && !isUnasked(answer));
}

/** The first of a group's options is chosen before anybody has touched it, and a box without its tick says nothing. */
function isUnasked({ field, value }: Pick<FieldValue, "field" | "value">): boolean {
  const { componentType, description } = field;
  if (componentType === "Checkbox") return value === "false";
  return componentType === "Radios" && value === optionsOf(description)[0];
}
