import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { SpecialistState } from "../store";
import { QUIET_REFRESH } from "../utils/quietRefresh";
import { checkOpenCase } from "./checkOpenCase";
import { SpecialistDashboardActions } from "./SpecialistDashboardActions";

/** The dashboard and, while it is shown, the case list: asked for behind a case, the list would take its place. */
export async function refreshLists({
  currentState,
  dispatch,
}: Pick<HandlerContext, "currentState" | "dispatch">): Promise<void> {
  void checkOpenCase({ currentState, dispatch });
  await dispatch(SpecialistDashboardActions.Actions.FetchSpecialistAllData(QUIET_REFRESH));
  const state = currentState<SpecialistState>();
  const isListShown = state.get("ui").get("view") === "messagelist" && state.get("messageList").get("period");
  if (!isListShown) return;
  const { MessageListActions } = await import("../../doctor/actions/MessageListActions");
  await dispatch(MessageListActions.Actions.RefreshMessages({ noBusy: true }));
}
