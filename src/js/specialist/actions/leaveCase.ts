import { InvitationActions } from "../../common/actions/InvitationActions";
import { UIActions } from "../../common/actions/UIActions";
import { uncover } from "../../common/actions/whileBusy";
import { followLink } from "../../common/utils/pages/history";
import { hasJoinedCall, leaveCall } from "../../common/utils/session/pressedCall";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { SpecialistState } from "../store";
import { saveEditsBehind } from "./draftSaving";
import { openCase } from "./openCase";

/** Another case takes the screen: what was begun on this one ends without effect, or goes on behind. */
export function leaveCase(context: Pick<HandlerContext, "currentState" | "dispatch">): void {
  const { currentState, dispatch } = context;
  saveEditsBehind(context);
  const left = openCase(context)?.get("id");
  const isInCall = currentState<SpecialistState>().get("livecall").get("livecall");
  if (left && (isInCall || hasJoinedCall(left))) leaveCall(left);
  if (currentState().get("ui").get("showConfirmation")) dispatch(UIActions.Actions.HideConfirmation(false));
  uncover(context);
}

/** The referrer didn't come to the booked call: there is nothing to report, and it can be opened again. */
export function leaveUnmetCall(context: Pick<HandlerContext, "currentState" | "dispatch">): void {
  saveEditsBehind(context);
  context.dispatch(InvitationActions.Actions.CanceledInvitation());
  followLink("/consultations/bookings");
}
