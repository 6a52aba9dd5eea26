import type { HandlerContext } from "../utils/buildActions";
import { notCompleted } from "./attempt";
import { UIActions } from "./UIActions";

/**
 * For a loader's `onOutdated`, mostly after a change that may not be on the screen yet. Why the change itself was not
 * made is the better answer, and stays.
 */
export const tellOutdated =
  ({ currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">) =>
  (error: unknown): void => {
    const text = notCompleted(error);
    if (text && !currentState().get("ui").get("showErrorModal")) dispatch(UIActions.Actions.ShowAlert(text));
  };
