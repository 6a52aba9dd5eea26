import { attempt } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { finishVideo } from "../../../common/actions/finishVideo";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import { forgetCall } from "../../../common/utils/session/pressedCall";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { CaseAnswer } from "../../reducers/livecall/LiveCallState";
import { saveBeforeSwitch } from "../draftSaving";
import { fetchLiveCallNow } from "../fetchLiveCallNow";
import { leaveUnmetCall } from "../leaveCase";
import { isLive, isOpen, isShown } from "../openCase";
import { LiveCallActions } from ".";

type Referred = Pick<CaseRecord, "id" | "doctor">;

/** A further call to the referrer, the end of a video call, and a form that has changed since the case began. */
export const followUpHandlers = {
  async InitiateFollowupCall(context: HandlerContext<Referred | undefined>, call: Referred): Promise<void> {
    const message = `Are you sure you want to initiate a follow up call with ${call.doctor?.name}?`;
    if (!(await confirmed(context, { message }))) return;
    context.dispatchMe(call);
    await attempt(context, async () => {
      await pastFailure(
        () => http.post<unknown>("/consultation/initiateFollowupCall", { id: call.id }),
        ifLost(() => isRinging(call.id)),
      );
      await fetchLiveCallNow(context);
    });
  },

  async CancelFollowupCall(context: HandlerContext<Referred>, call: Referred): Promise<void> {
    context.dispatchMe(call);
    const cancel = () => http.post<CaseAnswer>("/consultation/cancelFollowupCall", { id: call.id });
    const answer = await attempt(context, cancel);
    if (answer) await context.dispatch(LiveCallActions.Actions.RefreshedLiveCall(answer));
  },

  /** The case goes on with the form as the service has it now. */
  async ConfirmFormChange(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    context.dispatchMe();
    await attempt(context, async () => {
      mustSucceed(await http.post("/consultation/changeCaseForm", { id }));
      if (!isShown(context, id)) return;
      // Opened anew, a live call would be cut.
      if (isLive(context)) await fetchLiveCallNow(context);
      else await context.dispatch(LiveCallActions.Actions.StartCompleteReport({ id }));
    });
  },

  CloseFormChange: SimpleAction(),
  ConfirmedFromChange: SimpleAction<{ outputForm: ReferralForm; outputFormTemplate: ReferralForm }>(),

  async FinishVideoCall(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    context.dispatchMe();
    // When the call has ended, its case is read anew.
    await saveBeforeSwitch(context);
    const answer = await attempt(context, () => finishVideo(id), "Sorry, please try it again.");
    if (!answer) return;
    forgetCall(id);
    // Until its case is read, the room looks as if it connected again.
    if (answer.status !== "CREATED") await fetchLiveCallNow(context);
    // Meanwhile another case may have come, which stays.
    else if (isOpen(context, id)) leaveUnmetCall(context);
  },
};

async function isRinging(id: Id): Promise<boolean> {
  const status = (await fetchCase(id))?.followupCallStatus;
  return status === "DIALING" || status === "DIALING_CALLER" || status === "CONNECTED";
}
