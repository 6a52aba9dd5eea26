import { attempt, notCompleted } from "../../../common/actions/attempt";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { isBeingSubmitted, textArrived } from "../../../common/actions/unsavedTexts";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { behind, type Waiter } from "../../../common/actions/whileBusy";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { Id } from "../../../common/records/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { isApp } from "../../../common/utils/device";
import { followLink } from "../../../common/utils/history";
import { failureOf, http } from "../../../common/utils/http";
import { path } from "../../../common/utils/path";
import type { CaseAnswer } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { isToBeDialled } from "../../utils/isToBeDialled";
import { saveAnswerNow, watchDraft } from "../draftSaving";
import { leaveCase } from "../leaveCase";
import { claimScreen, isOpen, isShown, leaveCaseAddress } from "../openCase";
import { LiveCallActions } from ".";

/** `cardMode`: how many cases wait while the phone leads through them one by one. */
export type CaseToOpen = { id: Id; code?: string; cardMode?: number };

type Context = Pick<HandlerContext, "currentState" | "dispatch" | "updateHistory">;

const BEING_PROCESSED = "This case is being processed, please try again later.";

const EARLIER_CASES = { offset: 0, max: 5 };

/** How a case comes to the screen. */
export const openingHandlers = {
  /** The live view, with the access code that its address may bring. */
  async Open(context: HandlerContext<string | null | undefined>, code: string | null | undefined): Promise<void> {
    const { Opened, RefreshLiveCall } = LiveCallActions.Actions;
    const { HideMenu, SetCurrentView } = UIActions.Actions;
    const { dispatch, dispatchMe, updateHistory } = context;
    claimMainView();
    dispatchMe(code);
    dispatch(RefreshLiveCall());
    updateHistory(code ? path`/live/${code}` : "/live");
    dispatch(Opened());
    dispatch(SetCurrentView("call"));
    dispatch(HideMenu());
  },

  Opened: SimpleAction(),

  /** To work on a case, wherever it stands: one that nobody holds is claimed first. */
  async StartCompleteReport(context: HandlerContext<CaseToOpen>, request: CaseToOpen): Promise<void> {
    const { ClaimMessage } = LiveCallActions.Actions;
    const isWanted = claimScreen();
    context.dispatchMe({ ...request, cardMode: request.cardMode ?? cardModeInUse(context, request.id) });
    const answer = await fetchCase(context, request.id);
    if (!isWanted()) return;
    if (!answer) leaveCaseAddress();
    else if (isToBeClaimed(context, answer.call)) await context.dispatch(ClaimMessage(request.id));
    else await show(context, answer);
  },

  /** After its claim, or when its call has ended. */
  async OpenCompletedCall(
    context: HandlerContext<CaseToOpen & { justCompleted?: boolean }>,
    request: CaseToOpen & { justCompleted?: boolean },
  ): Promise<void> {
    const isWanted = claimScreen();
    localStorage.removeItem("lastCardModeCase");
    context.dispatchMe(request);
    const answer = await fetchCase(request.justCompleted ? behind(context) : context, request.id);
    if (answer && isWanted()) await show(context, answer);
  },

  OpenedCompletedCall(context: HandlerContext<CaseAnswer>, answer: CaseAnswer): void {
    if (!isOpen(context, answer.call?.id)) leaveCase(context);
    context.dispatchMe(answer);
    context.dispatch(UIActions.Actions.SetCurrentView("call"));
  },

  Responding({ dispatchMe }: HandlerContext): void {
    dispatchMe();
    window.scrollTo(0, 0);
  },
};

type FoundCase = CaseAnswer & { call: CaseRecord };

async function fetchCase(context: Context & Waiter, id: Id): Promise<FoundCase | undefined> {
  if (isBeingSubmitted(`case ${id}`)) {
    await context.dispatch(UIActions.Actions.ShowAlert(BEING_PROCESSED));
    return undefined;
  }
  const text = (error: unknown) =>
    failureOf(error).status === 404 ? `Unable to find case ${id}.` : notCompleted(error);
  const fetch = async () => {
    await saveAnswerNow();
    await textArrived(`case ${id}`);
    const isDraftOutdated = watchDraft(context);
    const { call, ...answer } = await http.get<Partial<FoundCase>>("/consultation/call", { id });
    return call && { ...answer, call, isDraftOutdated: isDraftOutdated() };
  };
  return attempt(context, fetch, text);
}

/** A colleague's call-back is refused like any claim that comes too late: only its holder may dial it. */
function isToBeClaimed({ currentState }: Context, call: CaseRecord): boolean {
  const isOwn = isSameId(call.specialistId, currentState().get("user").get("id"));
  return !call.specialistId || (isToBeDialled(call) && !isOwn);
}

async function show(context: Context, answer: FoundCase): Promise<void> {
  const { ClaimedCallback, FetchPatientRelCompletedCalls, OpenedCompletedCall, Responding } = LiveCallActions.Actions;
  const { dispatch, updateHistory } = context;
  const { call } = answer;
  const refusal = refusalOf(call);
  if (refusal) {
    dispatch(UIActions.Actions.ShowAlert(refusal));
    followLink("/");
  } else if (isToBeDialled(call)) {
    dispatch(ClaimedCallback(call));
    // Calls that are set up for another case would reach that one's referrer.
    if (!isApp()) dispatch(VoIPActions.Actions.Setup({ token: call.twilioToken }));
  } else {
    const wasShown = isShown(context, call.id);
    dispatch(OpenedCompletedCall(answer));
    if (!wasShown) dispatch(Responding());
    updateHistory(path`/cases/${call.id}`);
    await dispatch(FetchPatientRelCompletedCalls({ id: call.id, ...EARLIER_CASES }));
  }
}

function refusalOf({ status, summary, summaryQueued, clarified }: CaseRecord): string | undefined {
  if (summaryQueued) return BEING_PROCESSED;
  const isReported = status === "COMPLETED" && summary && !clarified;
  return isReported ? "You have already completed the report of this consultation." : undefined;
}

/** Read anew where it stands, a case stays one of those that the phone leads through. */
function cardModeInUse(context: Context, id: Id): number | undefined {
  const state = context.currentState<SpecialistState>();
  return isShown(context, id) ? state.get("livecall").get("cardMode") : undefined;
}
