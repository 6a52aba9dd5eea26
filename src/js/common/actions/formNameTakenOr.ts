import { failureOf } from "../utils/server/http";
import { html } from "../utils/texts/markup";
import { type FailureText, isToldByThePage, notCompleted } from "./attempt";

const CONFLICT = 409;

/** Two forms of one owner can't have the same name. `text`: for any other failure. */
export function formNameTakenOr(name: string, text?: string): FailureText {
  return (error) => {
    if (failureOf(error).status === CONFLICT) {
      return html`The name “${name}” has already been used by another form. Please use a different name.`;
    }
    return isToldByThePage(error) ? undefined : (text ?? notCompleted(error));
  };
}
