import { attempt, notCompleted } from "../../../common/actions/attempt";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { textNamed } from "../../../common/actions/TextState";
import { UIActions } from "../../../common/actions/UIActions";
import { isBeingSubmitted, isFreeInOtherTabs, textArrived } from "../../../common/actions/unsavedTexts";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { UNMET_CALL } from "../../../common/actions/whereabouts";
import { behind, type Waiter } from "../../../common/actions/whileBusy";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isReported } from "../../../common/utils/cases/isReported";
import { closeAddress, followLink } from "../../../common/utils/pages/history";
import { isApp } from "../../../common/utils/screen/device";
import { failureOf, http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { isInOtherTab } from "../../../common/utils/session/oneTab";
import { hasLeftCall, returnToCall } from "../../../common/utils/session/pressedCall";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import type { CaseAnswer } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { isToBeDialled } from "../../utils/isToBeDialled";
import { forgetAnswer } from "../answerSaving";
import { saveEditsBehind, watchDraft, watchQuestion } from "../draftSaving";
import { fetchLiveCallNow } from "../fetchLiveCallNow";
import { leaveCase, leaveUnmetCall } from "../leaveCase";
import { claimScreen, isColleagues, isLive, isOpen, isShown, leaveCaseAddress, openCase } from "../openCase";
import { LiveCallActions } from ".";

/** `cardMode`: how many cases wait while the phone leads through them one by one. */
type CaseToOpen = { id: Id; code?: string; cardMode?: number };

type Context = Pick<HandlerContext, "currentState" | "dispatch" | "updateHistory">;

const BEING_PROCESSED = "This case is being processed, please try again later.";

const FAILURES: Record<number, (id: Id) => string> = {
  403: (id) => `Case ${id} is not with your service: its referrer has taken it back, or another service has it.`,
  404: (id) => `Unable to find case ${id}.`,
};

const EARLIER_CASES = { offset: 0, max: 5 };

/** How a case comes to the screen. */
export const openingHandlers = {
  /**
   * The live view, with the access code that its address may bring. A report that was left for something else is read
   * anew there: it may have been written on elsewhere, or be done with.
   */
  async Open(context: HandlerContext<string | null | undefined>, code: string | null | undefined): Promise<void> {
    const { Opened, RefreshLiveCall } = LiveCallActions.Actions;
    const { HideMenu, SetCurrentView } = UIActions.Actions;
    const { currentState, dispatch, dispatchMe, updateHistory } = context;
    const isReport = currentState<SpecialistState>().get("livecall").get("openedCall");
    const left = isReport ? openCase(context)?.get("id") : undefined;
    if (left) saveEditsBehind(context);
    claimMainView();
    returnToCall();
    dispatchMe(code);
    dispatch(RefreshLiveCall());
    updateHistory(code ? path`/live/${code}` : "/live");
    dispatch(Opened());
    dispatch(SetCurrentView("call"));
    dispatch(HideMenu());
    if (left) await reopen(context, left);
  },

  Opened: SimpleAction(),

  /** In a tab that was left for another one. Tells whether its case is up to date. */
  async GoOnHere(context: HandlerContext, id: Id): Promise<boolean> {
    if (!isLive(context)) {
      await context.dispatch(LiveCallActions.Actions.StartCompleteReport({ id }));
      return true;
    }
    // Opened anew, a live call would be cut.
    if (!(await isFreeInOtherTabs(context, `case ${id}`))) return false;
    await fetchLiveCallNow(context);
    return true;
  },

  /** To work on a case, wherever it stands: one that nobody holds is claimed first. */
  async StartCompleteReport(context: HandlerContext<CaseToOpen>, request: CaseToOpen): Promise<void> {
    const { ClaimMessage } = LiveCallActions.Actions;
    const isWanted = claimScreen();
    // What was written on in another tab is old here.
    const isUpToDate = isShown(context, request.id) && !isInOtherTab(`case ${request.id}`);
    context.dispatchMe({ ...request, cardMode: request.cardMode ?? cardModeInUse(context, request.id) });
    const answer = await fetchCase(context, request.id);
    if (!isWanted()) return;
    if (!answer) {
      if (!isUpToDate) leaveCaseAddress();
    } else if (isToBeClaimed(context, answer.call)) await context.dispatch(ClaimMessage(request.id));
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
    if (!answer || !isWanted()) return;
    if (request.justCompleted && answer.call.status === "CREATED") {
      leaveUnmetCall(context);
      context.dispatch(UIActions.Actions.ShowAlert(`${UNMET_CALL} Please choose "Day" there.`));
    } else await show(context, answer);
  },

  OpenedCompletedCall(context: HandlerContext<CaseAnswer>, answer: CaseAnswer): void {
    if (!isOpen(context, answer.call?.id)) leaveCase(context);
    if (answer.call && hasLeftCall(answer.call.id)) returnToCall();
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
  // With the report of a call that has ended every tab goes on, until somebody writes in one.
  if (!context.isBehind && !(await isFreeInOtherTabs(context, `case ${id}`))) return undefined;
  const text = (error: unknown) => FAILURES[failureOf(error).status]?.(id) ?? notCompleted(error);
  const isAskedAnew = watchQuestion(context, id);
  const fetch = async (): Promise<FoundCase | undefined> => {
    await textArrived(`case ${id}`);
    const isDraftOutdated = watchDraft(context);
    const isAnswerSaved = textNamed(`case ${id}`).watchSaves();
    const { call, ...answer } = await http.get<Partial<FoundCase>>(
      "/consultation/call",
      { id },
      { tellsRefusal: true },
    );
    if (!call) return undefined;
    const isAnswerNewer = isAskedAnew(call);
    if (isAnswerNewer) forgetAnswer();
    else if (call.clarified && isAnswerSaved()) return fetch();
    return { ...answer, call, isDraftOutdated: isDraftOutdated(), isAnswerNewer };
  };
  return attempt(context, fetch, text);
}

async function reopen(context: Context, id: Id): Promise<void> {
  if (isBeingSubmitted(`case ${id}`)) return;
  const isWanted = claimScreen();
  const answer = await fetchCase(context, id);
  if (!answer || !isWanted()) return;
  const { call } = answer;
  const isTheirs = Boolean(call.specialistId) && !isColleagues(context, call);
  if (isTheirs && !refusalOf(call)) await show(context, answer, true);
}

/** A colleague's call-back is refused like any claim that comes too late: only its holder may dial it. */
function isToBeClaimed(context: Context, call: CaseRecord): boolean {
  return !call.specialistId || (isToBeDialled(call) && isColleagues(context, call));
}

/** `isBack`: it was left for another view. */
async function show(context: Context, answer: FoundCase, isBack = false): Promise<void> {
  const { ClaimedCallback, FetchPatientRelCompletedCalls, OpenedCompletedCall, Responding } = LiveCallActions.Actions;
  const { dispatch, updateHistory } = context;
  const { call } = answer;
  const refusal = refusalOf(call);
  if (isColleagues(context, call)) {
    leaveCaseAddress();
    const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
    dispatch(MessageListActions.Actions.ReadReport(persist<CaseRecord>(call)));
  } else if (refusal) {
    dispatch(UIActions.Actions.ShowAlert(refusal));
    closeAddress(path`/cases/${call.id}`);
    followLink("/");
  } else if (isToBeDialled(call)) {
    dispatch(ClaimedCallback(call));
    // Calls that are set up for another case would reach that one's referrer.
    if (!isApp()) dispatch(VoIPActions.Actions.Setup({ token: call.twilioToken }));
  } else {
    const wasShown = isShown(context, call.id);
    // Once its earlier cases are there, they stay on the page that somebody has turned to.
    const hasEarlierCases = Boolean(context.currentState<SpecialistState>().getIn(["livecall", "relCompletedCases"]));
    const isReadOn = wasShown && !isBack && !isLive(context) && hasEarlierCases;
    dispatch(OpenedCompletedCall(answer));
    if (!wasShown) dispatch(Responding());
    updateHistory(path`/cases/${call.id}`);
    if (!isReadOn) await dispatch(FetchPatientRelCompletedCalls({ id: call.id, ...EARLIER_CASES }));
  }
}

function refusalOf(call: CaseRecord): string | undefined {
  if (call.summaryQueued) return BEING_PROCESSED;
  return isReported(call) ? "You have already completed the report of this consultation." : undefined;
}

/** Read anew where it stands, a case stays one of those that the phone leads through. */
function cardModeInUse(context: Context, id: Id): number | undefined {
  const state = context.currentState<SpecialistState>();
  return isShown(context, id) ? state.get("livecall").get("cardMode") : undefined;
}
