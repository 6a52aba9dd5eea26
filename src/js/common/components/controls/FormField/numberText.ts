import type { FieldAnswer } from "../../../records/forms/ReferralForm";
import { plainDigits } from "../../../utils/texts/plainDigits";
import { isSet } from "./fieldProps";

/** A comma is not read as a point: 1,500 may be meant as 1500. */
export const NO_NUMBER = "Please enter a number without a comma, such as 1500 or 1.5";

/** As the form holds it, whichever script it is typed in: "۱٫۵" is 1.5. */
export const plainNumber = (text: string): string => plainDigits(text).replace("٫", ".");

export const isNumber = (text: string): boolean => /^-?(\d+|\d*\.\d+)$/.test(text);

/** Nothing is wrong with it yet. */
export const isBegunNumber = (text: string): boolean => /^-?\d*\.?\d*$/.test(text);

/** Why the form can't be sent with it. */
export function numberError(text: string, min: FieldAnswer | undefined, max: FieldAnswer | undefined): string {
  if (!text) return "";
  if (!isNumber(text)) return NO_NUMBER;
  if (isSet(min) && Number(text) < Number(min)) return `Please enter a number that is not below ${min}`;
  if (isSet(max) && Number(text) > Number(max)) return `Please enter a number that is not above ${max}`;
  return "";
}
