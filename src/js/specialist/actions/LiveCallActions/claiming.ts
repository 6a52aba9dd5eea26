import { NOT_COMPLETED, quietly, reportFailure } from "../../../common/actions/attempt";
import { Finding } from "../../../common/actions/Finding";
import { pastFailure } from "../../../common/actions/pastFailure";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { fetchCase, whereabouts } from "../../../common/actions/whereabouts";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isApp } from "../../../common/utils/screen/device";
import { failureOf, http, isLost } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { isToBeDialled } from "../../utils/isToBeDialled";
import { claimCase, leaveCaseAddress } from "../openCase";
import { refreshLists } from "../refreshLists";
import { SpecialistDashboardActions } from "../SpecialistDashboardActions";
import { LiveCallActions } from ".";

/** The case, and what a call-back is placed with. */
type ClaimReply = Pick<CaseRecord, "inboundPhoneNumber" | "twilioApplicationSid" | "twilioToken"> & {
  call: CaseRecord;
};

const TAKEN = "This consultation has already been claimed by another specialist or the referrer has cancelled!";
const CLAIMED_BEFORE = "claim the case repeatedly";

/** How a case of the shared inbox becomes the specialist's own. */
export const claimingHandlers = {
  /** Tells whether the case is the user's now; if not, they may try again. */
  async ClaimMessage(context: HandlerContext<Id>, id: Id): Promise<boolean> {
    const { ClaimedMessage, ClaimMessageFailed } = LiveCallActions.Actions;
    const { RemoveCaseFromLocalUmclaimedCases } = SpecialistDashboardActions.Actions;
    const { dispatch, dispatchMe } = context;
    const isLatestCase = claimCase();
    const isUntouched = claimMainView.join();
    dispatchMe(id);
    try {
      const send = () => http.post<ClaimReply>("/consultation/claim", { id });
      const claim = () => pastFailure(send, (error) => findClaimed(context, id, error));
      const { call, inboundPhoneNumber, twilioApplicationSid, twilioToken } = await whileBusy(context, claim);
      dispatch(RemoveCaseFromLocalUmclaimedCases(id));
      // Somebody who has gone on to something else finds the case in the worklist.
      if (!isLatestCase() || !(isUntouched() || isToBeDialled(call))) return true;
      dispatch(ClaimedMessage({ ...call, inboundPhoneNumber, twilioApplicationSid }));
      if (!isApp()) dispatch(VoIPActions.Actions.Setup({ token: twilioToken }));
      return true;
    } catch (error) {
      reportFailure(error);
      const { answer } = failureOf(error);
      if (answer === CLAIMED_BEFORE) return true;
      if (isLatestCase() && isUntouched()) leaveCaseAddress();
      const message = answer === "case cannot be claimed" ? TAKEN : NOT_COMPLETED;
      await dispatch(ClaimMessageFailed(error instanceof Finding ? error.message : message));
      return false;
    }
  },

  async ClaimedMessage(context: HandlerContext, call: CaseRecord): Promise<void> {
    const { ClaimedCallback, OpenCompletedCall } = LiveCallActions.Actions;
    context.dispatchMe();
    if (isToBeDialled(call)) {
      context.dispatch(ClaimedCallback(call));
      await refreshLists(context);
    } else {
      await context.dispatch(OpenCompletedCall({ id: call.id }));
    }
  },

  async ClaimMessageFailed(context: HandlerContext, message: string): Promise<void> {
    context.dispatchMe();
    await context.dispatch(UIActions.Actions.ShowAlert(message));
    await refreshLists(context);
  },

  /** Its dialog opens, to dial it or to give it back. */
  ClaimedCallback(context: HandlerContext<CaseRecord>, call: CaseRecord): void {
    context.dispatchMe(call);
    leaveCaseAddress();
  },

  /** As the server knows it now; null once nobody waits for it. */
  RefreshedCallback: SimpleAction<CaseRecord | null>(),

  /** The other call is over. */
  ReturnedToCallback: SimpleAction(),

  async RequestAccessCode(context: HandlerContext<Id>, id: Id): Promise<void> {
    context.dispatchMe(id);
    await quietly(context, () => http.get("/consultation/requestAccessCode", { id }, { repeatable: false }));
  },
};

/**
 * Whoever holds a call-back reads in the case how it is dialled. Browsers may send a claim twice, and show only the answer
 * to the second one.
 */
async function findClaimed(
  { currentState }: Pick<HandlerContext, "currentState">,
  id: Id,
  error: unknown,
): Promise<ClaimReply | undefined> {
  if (!isLost(error) && failureOf(error).answer !== CLAIMED_BEFORE) return undefined;
  const call = await fetchCase(id);
  if (call && isSameId(call.specialistId, currentState().get("user").get("id"))) return { ...call, call };
  if (call && !call.specialistId) return undefined;
  throw new Finding(whereabouts(id, call));
}
