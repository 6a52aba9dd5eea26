import { reportFailure } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { fetchCase, whereabouts } from "../../../common/actions/whereabouts";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { DoctorState } from "../../store";
import { pinInGroups } from "../../utils/pinInGroups";
import { LiveCallActions } from ".";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/**
 * Nobody will come to this booking any more: its PIN reaches nobody, so the wizard offers it no longer. Whoever cancels
 * a booking does so in the list, where the wizard is not shown, and needs no telling.
 */
export async function leaveLostBooking(context: Context, id: Id): Promise<void> {
  const { BackToBookingCalls, Cancel, LostLiveChatTime } = LiveCallActions.Actions;
  const { currentState, dispatch } = context;
  const livecall = currentState<DoctorState>().get("livecall");
  const newCall = livecall.get("newCall");
  const isChat = isLiveChat(newCall, id);
  if (!livecall.get("livecall") || livecall.get("call") || !(isChat || isBookedCall(newCall, id))) return;

  // What is written for a Live Chat can still be sent: colleagues answer it.
  if (isChat) dispatch(LostLiveChatTime());
  else {
    hangUp(context, newCall);
    if (newCall.get("isBookingCall")) dispatch(BackToBookingCalls());
    else await dispatch(Cancel(true));
  }
  const patient = newCall.getIn(["pendingCall", "patient", "patientRecord", "fullName"]);
  const booking = patient ? `booking for ${patient}` : "booking";
  dispatch(UIActions.Actions.ShowAlert(`Your ${booking} no longer stands. ${await placeOf(id)}`));
}

function isBookedCall(newCall: Persistent<NewCall>, id: Id): boolean {
  const isBooked = newCall.get("isBookingCall") || newCall.get("step") === 8;
  return Boolean(isBooked) && isSameId(newCall.getIn(["pendingCall", "id"]), id);
}

function isLiveChat(newCall: Persistent<NewCall>, id: Id): boolean {
  return newCall.get("step") === 5 && Boolean(newCall.get("bookingDetails")) && isSameId(newCall.get("id"), id);
}

/** The line may also be held by a call about somebody else. */
function hangUp({ currentState, dispatch }: Context, newCall: Persistent<NewCall>): void {
  const voip = currentState<DoctorState>().get("voip");
  const pin = newCall.getIn(["pendingCall", "pin"]);
  const isDialled = pin && voip.get("calling") && voip.get("prompt")?.includes(pinInGroups(pin));
  if (isDialled) dispatch(VoIPActions.Actions.HangUp()).catch(reportFailure);
}

async function placeOf(id: Id): Promise<string> {
  try {
    const found = await fetchCase(id);
    return found?.draft ? `Case ${id} is in your drafts.` : whereabouts(id, found);
  } catch (error) {
    reportFailure(error);
    return "";
  }
}
