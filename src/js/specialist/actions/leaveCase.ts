import { UIActions } from "../../common/actions/UIActions";
import { uncover } from "../../common/actions/whileBusy";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { saveEditsBehind } from "./draftSaving";

/** Another case takes the screen: what was begun on this one ends without effect, or goes on behind. */
export function leaveCase(context: Pick<HandlerContext, "currentState" | "dispatch">): void {
  const { currentState, dispatch } = context;
  saveEditsBehind(context);
  if (currentState().get("ui").get("showConfirmation")) dispatch(UIActions.Actions.HideConfirmation(false));
  uncover(context);
}
