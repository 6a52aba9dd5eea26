import { UIActions } from "../../common/actions/UIActions";
import { isAssistantDoctor } from "../../common/utils/session/assistants";
import type { HandlerContext } from "../../common/utils/store/buildActions";

/** An assistant works without the sidebar, and somebody who is not known yet may be one. */
export function showSidebar({ currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">): void {
  const { AssistantHideSidebar, ToggleSidebar } = UIActions.Actions;
  const user = currentState().get("user");
  if (!user.get("id") || isAssistantDoctor(user)) return;
  if (!currentState().getIn(["ui", "showSidebar"])) dispatch(ToggleSidebar());
  dispatch(AssistantHideSidebar());
}
