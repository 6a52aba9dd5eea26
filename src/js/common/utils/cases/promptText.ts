import type { ReferralFormField } from "../../records/forms/ReferralForm";
import type { Persistent } from "../store/persistent";

type Field = Persistent<ReferralFormField>;

/** Those read already: a long form has many, and each key that is typed in its designer asks for all of them. */
const texts = new WeakMap<Field, string>();

/** A field's prompt without its formatting, for lists and labels. */
export function promptText(field: Field): string {
  const text =
    texts.get(field) ?? new DOMParser().parseFromString(field.get("name") ?? "", "text/html").body.textContent;
  texts.set(field, text);
  return text;
}
