/*
 * Builds the question about unsaved work for the application's own dialog, with one line for each
 * loss and the closing words after them.
 */
import type { HandlerContext } from "../utils/store/buildActions";
import { html } from "../utils/texts/markup";
import type { Ask } from "../utils/typing/unsavedWork";
import { confirmed } from "./confirmed";

/** In the application's own dialog: `askBy(askToLeave({ dispatch }))`. */
export function askToLeave(context: Pick<HandlerContext, "dispatch">): Ask {
  return async ({ losses, end }) => {
    const message = html`${losses.map((loss) => html`${loss}<br>`)}${end}`;
    // Any result but a strict true counts as staying.
    return (await confirmed(context, { message, okLabel: "Leave", cancelLabel: "Stay" })) === true;
  };
}
