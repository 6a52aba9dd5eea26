/*
 * Goes through two dialogs until the typed name matches or the user gives up: a prompt for the
 * name and, after a mismatch, the question whether to try again.
 */
import type { HandlerContext } from "../utils/store/buildActions";
import { html } from "../utils/texts/markup";
import { isSameName } from "../utils/texts/searchText";
import { confirmed } from "./confirmed";
import { prompted } from "./prompted";

/** Before a case is taken back, the patient's name is typed: a slip would take another one. */
export async function confirmedByName(context: Pick<HandlerContext, "dispatch">, fullName: string): Promise<boolean> {
  const typed = await prompted(context, {
    title: "Confirmation",
    message: `Please enter the name of patient (${fullName}) below to confirm you want to retract this case.`,
    text: true,
  });
  // An empty input also ends it as a no, without the offer of another try.
  if (!typed) return false;
  if (isSameName(String(typed), fullName)) return true;
  const triesAgain = await confirmed(context, {
    message: html`<p class="text-center">Your input does not match the name of the patient.</p><br/><p class="text-center">Would you like to try again?</p>`,
  });
  // A yes starts over with a new prompt, and the last round's result is what the first caller
  // gets.
  return Boolean(triesAgain) && confirmedByName(context, fullName);
}
