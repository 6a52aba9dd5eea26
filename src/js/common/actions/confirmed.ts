/*
 * Turns a dialog's callback into a promise: the question is dispatched as ShowConfirmation, and
 * whatever is handed to `callback` becomes the answer that the caller awaits.
 */
import type { ConfirmationAnswer, ConfirmationOptions } from "../records/dialogs";
import type { HandlerContext } from "../utils/store/buildActions";
import { UIActions } from "./UIActions";

/** Asks the user and waits for the answer. */
export function confirmed(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  question: Omit<ConfirmationOptions, "callback">,
): Promise<ConfirmationAnswer> {
  const { ShowConfirmation } = UIActions.Actions;
  return new Promise((resolve) => {
    dispatch(ShowConfirmation({ ...question, callback: resolve }));
  });
}
