/*
 * Carries a call invitation through its life: sent or cancelled by the caller, received, accepted
 * or refused by a specialist. Requests run through `attempt`, with texts that tell a refusal by
 * the server from a request that failed. Accepting first checks the browser and whether the user
 * is free, then joins the call and asks the server for it. The invitation on the screen is closed
 * by the id of its call, so that a newer one is left alone.
 */
import type { Invitation } from "../records/calls/Invitation";
import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import { isWebrtcSupported, surveyDevices } from "../utils/isWebrtcSupported";
import { SOUND_RINGING } from "../utils/screen/sounds";
import { http, isLost } from "../utils/server/http";
import { mustSucceed, Refusal } from "../utils/server/mustSucceed";
import { forgetCall, joinCall } from "../utils/session/pressedCall";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/store/buildActions";
import { centred } from "../utils/texts/markup";
import { attempt, type FailureText, isToldByThePage, objectionOr, reportFailure } from "./attempt";
import { freeForCall } from "./freeForCall";
import { ifLost, pastFailure } from "./pastFailure";
import { StatsActions } from "./StatsActions";
import { UIActions } from "./UIActions";
import { fetchCase } from "./whereabouts";

const NO_VIDEO = centred(
  "Your browser does not support video conferencing. Please use the latest version of Chrome, Firefox or Safari on a desktop computer.",
);

const TAKEN_OR_CANCELLED =
  "Sorry, the call has already been accepted by another specialist or the caller has cancelled the call.";

/** Invitations to a video call: the referrer sends them, the specialists on call answer. */
export const InvitationActions = buildActions({
  async SendInvitation(context: HandlerContext<Id>, id: Id): Promise<void> {
    const { RenewInvitationTime } = InvitationActions.Actions;
    context.dispatchMe(id);
    const answer = await attempt(
      context,
      () => http.post<{ nextInviteTime: number }>("/consultation/sendInvitation", { id }),
      objectionOr(
        texts("Invitation sent in error, please try it again.", "Sorry, Invitation sent in error, please try it again"),
      ),
    );
    // The server sets the time of the next invitation; after a failure the former time stays.
    if (answer) await context.dispatch(RenewInvitationTime(answer.nextInviteTime));
  },

  /** From when specialists may be invited again, in milliseconds since the epoch. */
  RenewInvitationTime: SimpleAction<number>(),

  async CancelInvitation(context: HandlerContext<Id>, id: Id): Promise<void> {
    const { CanceledInvitation } = InvitationActions.Actions;
    const { FetchStats } = StatsActions.Actions;
    context.dispatchMe(id);
    const cancel = async (): Promise<void> => {
      // Throws if the answer is a refusal, so that the call is neither forgotten nor shown as
      // cancelled while it still stands.
      mustSucceed(await http.post("/consultation/cancelInvitation", { id }));
      forgetCall(id);
      // The call is cancelled, whatever becomes of the counters.
      await context.dispatch(FetchStats()).catch(reportFailure);
      await context.dispatch(CanceledInvitation());
    };
    await attempt(
      context,
      cancel,
      texts(
        "Sorry, the call cannot be cancelled right now.",
        "Sorry, there was an error cancelling the call. Please try again later.",
      ),
    );
  },

  CanceledInvitation: SimpleAction(),

  InvitationReceived({ dispatchMe }: HandlerContext<Invitation>, invitation: Invitation): void {
    SOUND_RINGING.play();
    dispatchMe(invitation);
  },

  /** The case itself comes by the live channel. */
  async InvitationAccept(context: HandlerContext<{ id: Id }>, { id }: { id: Id }): Promise<void> {
    // Awaited before the support is asked for below, so that the answer can take the devices into
    // account.
    await surveyDevices();
    if (!isWebrtcSupported()) {
      closeInvitation(context, id);
      await context.dispatch(UIActions.Actions.ShowAlert(NO_VIDEO));
      return;
    }
    // Three outcomes: true goes on, "gone" closes the invitation and says so, and anything else
    // stops here with the invitation still open.
    const isFree = await freeForCall(context, id);
    if (isFree === "gone") {
      closeInvitation(context, id);
      await context.dispatch(UIActions.Actions.ShowAlert(TAKEN_OR_CANCELLED));
    }
    if (isFree !== true) return;
    context.dispatchMe({ id });
    // Joined before the server is asked, so the call is already noted when the case arrives, which
    // may be before the answer to the request.
    joinCall(id);
    const send = () => http.post<unknown>("/consultation/acceptInvitation", { id });
    // Settles a lost answer: if the case now names this user as its specialist, the acceptance did
    // arrive. A case that can't be found has no specialistId to compare.
    const isMine = async () =>
      isSameId((await fetchCase(id))?.specialistId, context.currentState().getIn(["user", "id"]));
    await attempt(context, () => pastFailure(send, ifLost(isMine)), notAccepted);
    // Reached after a failure as well, because `attempt` has dealt with it: an invitation that
    // could not be accepted is not left on the screen.
    closeInvitation(context, id);
  },

  InvitationRefuse: SimpleAction(),
});

/** It was answered, here or in another tab. Another one may have arrived meanwhile, and stays. */
export function closeInvitation(context: Pick<HandlerContext, "currentState" | "dispatch">, id: Id): void {
  // Undefined if no invitation is shown. The ids are compared because the one on the screen may
  // belong to a later call.
  const shown = context.currentState().getIn(["ui", "invitation", "call", "id"]);
  if (isSameId(shown, id)) context.dispatch(InvitationActions.Actions.InvitationRefuse());
}

function notAccepted(error: unknown): string | undefined {
  // Asked first, since without an answer nobody can say that another specialist has taken the
  // call.
  if (isLost(error)) {
    return "Sorry, the invitation could not be accepted. If the caller is still waiting, they can invite you again.";
  }
  return isToldByThePage(error) ? undefined : TAKEN_OR_CANCELLED;
}

/** The server has answered and refuses, or the request has failed. */
function texts(refused: string, failed: string): FailureText {
  // Gives a function, as `attempt` needs the text only once something has failed. Undefined means
  // that the page tells the failure itself.
  return (error) => {
    if (error instanceof Refusal) return refused;
    return isToldByThePage(error) ? undefined : failed;
  };
}
