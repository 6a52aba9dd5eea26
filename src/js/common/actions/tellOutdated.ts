import type { HandlerContext } from "../utils/store/buildActions";
import { notCompleted } from "./attempt";
import { UIActions } from "./UIActions";

export const OUTDATED = "What you see may be out of date: it could not be loaded again.";

/**
 * For a loader's `onOutdated`, mostly after a change that may not be on the screen yet. Why the change itself was not
 * made is the better answer, and stays.
 */
export const tellOutdated =
  ({ currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">) =>
  (error: unknown): void => {
    const isTold = !notCompleted(error) || currentState().get("ui").get("showErrorModal");
    if (!isTold) dispatch(UIActions.Actions.ShowAlert(OUTDATED));
  };
