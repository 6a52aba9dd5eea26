import { validateNHSNumber } from "./validateNHSNumber";

/** 943-476-5919; whatever is no valid number stays as it is. */
export function formatNHSNumber(text: string | null | undefined): string {
  if (!text) return "";
  return validateNHSNumber(text) ? `${text.slice(0, 3)}-${text.slice(3, 6)}-${text.slice(6)}` : text;
}
