import type { NhsNumberPromptOptions, PromptedPatient } from "../records/dialogs";
import type { HandlerContext } from "../utils/store/buildActions";
import { UIActions } from "./UIActions";

/** Asks the user for a patient and waits for them; null when the user gives up. */
export function promptedPatient(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  question: Omit<NhsNumberPromptOptions, "callback">,
): Promise<PromptedPatient | null> {
  return new Promise((resolve) => {
    dispatch(UIActions.Actions.ShowNhsNumberPrompt({ ...question, callback: resolve }));
  });
}
