import { closeInvitation } from "../../../common/actions/InvitationActions";
import { claimMainView, claimReport, placeOnScreen } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isInVain } from "../../../common/utils/cases/isInVain";
import { forgetCall, hasLeftCall, returnToCall } from "../../../common/utils/session/pressedCall";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { CaseAnswer, OpenCase } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { saveBeforeSwitch } from "../draftSaving";
import { type CurrentCaseQuery, fetchLiveCallNow } from "../fetchLiveCallNow";
import { leaveCase } from "../leaveCase";
import { claimCase, isOpen, isShown, openCase } from "../openCase";
import { refreshCallback, returnToCallback } from "../refreshCallback";
import { LiveCallActions } from ".";

/** One step of a call is often told by several messages. */
const QUIET_TIME = 2000;

let refresh: ReturnType<typeof setTimeout> | undefined;

const claimLiveCase = placeOnScreen();

/** The call or video that goes on now, as the server reports it. */
export const liveCaseHandlers = {
  async RefreshLiveCall(context: HandlerContext, query: CurrentCaseQuery | undefined): Promise<void> {
    void refreshCallback(context);
    clearTimeout(refresh);
    refresh = setTimeout(() => {
      context.dispatchMe();
      fetchLiveCallNow(context, query);
    }, QUIET_TIME);
  },

  async RefreshedLiveCall(context: HandlerContext<CaseAnswer>, current: CaseAnswer): Promise<void> {
    const answer = canWait(context, current.call) ? { call: null } : current;
    const { call } = answer;
    const isLatest = claimLiveCase();
    if (call) {
      closeInvitation(context, call.id);
      if (isLeftForAnother(context, call.id)) return;
      const isArriving = !isOpen(context, call.id);
      if (isArriving) await saveBeforeSwitch(context);
      if (!isLatest()) return;
      if (hasLeft(context, call)) context.dispatchMe(answer);
      else await showLiveCase(context, answer);
    } else {
      void returnToCallback(context, isLatest);
      await endLiveCase(context, answer, isLatest);
    }
  },
};

/** Who has turned from this very call to something else, such as the rota, goes on there. */
function hasLeft(context: HandlerContext<CaseAnswer>, { id, status }: CaseRecord): boolean {
  const state = context.currentState<SpecialistState>();
  const held = openCase(context);
  const isSameCall = isOpen(context, id) && held?.get("status") === status && !state.get("livecall").get("openedCall");
  return isSameCall && isReportDue(held) && state.get("ui").get("view") !== "call";
}

/** Who writes about somebody else is not called back by news of the call that they have left for it. */
function isLeftForAnother(context: HandlerContext<CaseAnswer>, id: Id): boolean {
  const isInCall = context.currentState<SpecialistState>().get("livecall").get("livecall");
  return !isInCall && isOtherOpen(context, id) && hasLeftCall(id);
}

/** Nor by a further call that nobody took: that is told when its case is opened. */
function canWait(context: HandlerContext<CaseAnswer>, call: CaseRecord | null | undefined): boolean {
  const held = openCase(context);
  return Boolean(
    call && isInVain(call.followupCallStatus) && isOtherOpen(context, call.id) && (!held || isReportDue(held)),
  );
}

/** Of a page that has just been read anew only the address tells which case that is. */
function isOtherOpen(context: HandlerContext<CaseAnswer>, id: Id): boolean {
  const open = openCase(context)?.get("id") ?? /^#\/cases\/(\d+)/.exec(window.location.hash)?.[1];
  return open !== undefined && !isSameId(open, id);
}

function isReportDue(call: Persistent<OpenCase> | null): boolean {
  return call !== null && !call.get("released") && !call.get("submitted");
}

/** Somebody who types or reads a preview there already is left alone. */
async function showLiveCase(context: HandlerContext<CaseAnswer>, answer: CaseAnswer): Promise<void> {
  const { dispatch, dispatchMe } = context;
  const wasShown = isShown(context, answer.call?.id);
  if (!isOpen(context, answer.call?.id)) leaveCase(context);
  claimCase();
  claimMainView();
  dispatchMe(answer);
  dispatch(UIActions.Actions.SetCurrentView("call"));
  if (wasShown) return;
  claimReport();
  dispatch(LiveCallActions.Actions.Responding());
  if (!context.currentState<SpecialistState>().get("messageList").get("openedReport")) return;
  const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
  dispatch(MessageListActions.Actions.SetReportAside());
}

/** A call that has ended while it was open goes on as the report to be written. */
async function endLiveCase(
  context: HandlerContext<CaseAnswer>,
  answer: CaseAnswer,
  isLatest: () => boolean,
): Promise<void> {
  const call = openCase(context);
  returnToCall();
  if (call) forgetCall(call.get("id"));
  const isLive = context.currentState<SpecialistState>().get("livecall").get("livecall");
  // Opened for its report, a case still asks about a further call until that is cancelled.
  const isCancelled = isShown(context, call?.get("id")) && isInVain(call?.get("followupCallStatus"));
  if (call && isReportDue(call) && (isLive || isCancelled)) {
    await saveBeforeSwitch(context);
    const { OpenCompletedCall } = LiveCallActions.Actions;
    if (isLatest() && isOpen(context, call.get("id"))) {
      await context.dispatch(OpenCompletedCall({ id: call.get("id"), justCompleted: true }));
    }
  } else if (!call || !isReportDue(call) || !call.get("responding")) {
    context.dispatchMe(answer);
  }
}
