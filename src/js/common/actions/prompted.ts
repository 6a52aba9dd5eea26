import type { PromptAnswer, PromptOptions } from "../records/dialogs";
import type { HandlerContext } from "../utils/store/buildActions";
import { UIActions } from "./UIActions";

/** Asks the user for a text or a choice and waits for it; null when there is none. */
export function prompted(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  question: Omit<PromptOptions, "callback">,
): Promise<PromptAnswer> {
  return new Promise((resolve) => {
    dispatch(UIActions.Actions.ShowPrompt({ ...question, callback: resolve }));
  });
}
