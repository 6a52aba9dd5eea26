import { UIActions } from "../../common/actions/UIActions";
import type { HandlerContext } from "../../common/utils/buildActions";
import { isAssistantDoctor } from "../utils/utils";

/** An assistant works without the sidebar. */
export function showSidebar({ currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">): void {
  const { AssistantHideSidebar, ToggleSidebar } = UIActions.Actions;
  if (isAssistantDoctor(currentState().get("user"))) return;
  if (!currentState().getIn(["ui", "showSidebar"])) dispatch(ToggleSidebar());
  dispatch(AssistantHideSidebar());
}
