import { attempt, quietly, reportFailure } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import { caseText, claimText, keepSending } from "../../../common/actions/unsavedTexts";
import { isDeleted } from "../../../common/actions/whereabouts";
import { uncover } from "../../../common/actions/whileBusy";
import type { WizardStep } from "../../../common/records/cases/NewCall";
import type { Id } from "../../../common/records/people/UserRecord";
import { pageHas } from "../../../common/utils/pages/abilities";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { saveAtOnce } from "../../../common/utils/typing/autosave";
import type { RecentPatients } from "../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../store";
import { claimChoice, claimWizard } from "../caseInWizard";
import { afterLastRequest, forgetWaitingSave, saveBehind } from "../draftSaving";
import { showSidebar } from "../showSidebar";
import type { draftFields } from "../writtenCaseFields";
import { LiveCallActions } from ".";

/** `text`: what the form held, for a draft that is kept after all. The callback hears of the end, however it went. */
type Deletion = { id: Id; text: ReturnType<typeof draftFields>; callback?: () => void };

const GIVE_UP_QUESTION = "Are you sure you want to cancel the current case and start a new case?";

/** Opening and leaving the new-case view, and moving between its steps. */
export const openingHandlers = {
  async Open(context: HandlerContext): Promise<void> {
    const { FetchRecentlyPatients, Opened, RefreshLiveCall } = LiveCallActions.Actions;
    const { EndInitAni, HideMenu } = UIActions.Actions;
    const { dispatch, dispatchMe, updateHistory } = context;
    try {
      dispatchMe();
      dispatch(Opened());
      updateHistory("/live");
      // Not after the answers: the referrer may have opened it again by then.
      dispatch(HideMenu());
      await dispatch(RefreshLiveCall({ skipRefreshStats: true }));
      // It has given way to somebody who has gone on to a patient meanwhile.
      if (!context.currentState().get("ui").get("sidebarGaveWay")) showSidebar(context);
      dispatch(StatsActions.Actions.FetchStats({ refreshing: true })).catch(reportFailure);
      await dispatch(FetchRecentlyPatients());
      dispatch(EndInitAni());
    } catch (error) {
      reportFailure(error);
    }
  },

  Opened({ dispatchMe }: HandlerContext): void {
    saveBehind();
    claimMainView();
    claimWizard();
    dispatchMe();
    window.scrollTo(0, 0);
  },

  /** Without `max` the three most recent ones. */
  async FetchRecentlyPatients(context: HandlerContext, { max = 3 }: { max?: number } = {}): Promise<void> {
    const { FetchedRecentlyPatients } = LiveCallActions.Actions;
    context.dispatchMe();
    await quietly(context, async () => {
      const practiceId = context.currentState().getIn(["user", "currentPracticeId"]);
      const answer = await http.get<Omit<RecentPatients, "max">>("/consultation/recentlyPatients", { practiceId, max });
      await context.dispatch(FetchedRecentlyPatients({ ...answer, max }));
    });
  },

  /** A written case is given up only when the referrer agrees, or was asked before. Tells whether it was. */
  async Cancel(context: HandlerContext, wasAsked: boolean | undefined): Promise<boolean> {
    if (!wasAsked && isWriting(context) && !(await agreesToGiveUp(context))) return false;
    // It waits among the drafts, with every letter.
    saveBehind();
    context.dispatchMe();
    startAnew(context);
    uncover(context);
    return true;
  },

  /** For what gives the case up only once something else has succeeded: `Cancel(true)` follows. */
  async AskToCancel(context: HandlerContext): Promise<boolean> {
    return !isWriting(context) || agreesToGiveUp(context);
  },

  SimpleCancel(context: HandlerContext): void {
    context.dispatchMe();
    startAnew(context);
  },

  MobileStartNewCase: SimpleAction<{ ifMobile: boolean }>(),

  GoFirstStep({ dispatchMe }: HandlerContext): void {
    saveAtOnce();
    claimWizard();
    dispatchMe();
  },

  GoBack({ currentState, dispatch, dispatchMe }: HandlerContext): void {
    const { EnableNavigation, GiveBackSidebar } = UIActions.Actions;
    saveAtOnce();
    claimChoice();
    dispatchMe();
    dispatch(EnableNavigation());
    if (currentState<DoctorState>().getIn(["livecall", "newCall", "step"]) === 1) dispatch(GiveBackSidebar());
    window.scrollTo(0, 0);
  },

  SwitchStep({ dispatch, dispatchMe }: HandlerContext<WizardStep>, step: WizardStep): void {
    saveAtOnce();
    if (step === 1) claimWizard();
    claimChoice();
    dispatchMe(step);
    dispatch(UIActions.Actions.EnableNavigation());
  },

  async DeleteDraft(context: HandlerContext, { id, text, callback }: Deletion): Promise<void> {
    const { DeletedDraft } = LiveCallActions.Actions;
    forgetWaitingSave();
    const isLatest = claimText(`case ${id}`);
    context.dispatchMe();
    const send = () => afterLastRequest(() => http.post("/consultation/delete", { id }));
    const look = ifLost(() => isDeleted(id));
    const answer = await attempt(context, () => pastFailure<unknown>(send, look));
    if (answer !== undefined) context.dispatch(DeletedDraft());
    else if (isLatest()) void keepSending(context, caseText("/consultation/saveDraft", { ...text, id }));
    callback?.();
  },

  FetchedRecentlyPatients: SimpleAction<RecentPatients>(),
};

function isWriting({ currentState }: Pick<HandlerContext, "currentState">): boolean {
  return currentState<DoctorState>().getIn(["livecall", "newCall", "step"]) === 5;
}

/** Not for another case, which may have taken the screen meanwhile. */
async function agreesToGiveUp(context: Pick<HandlerContext, "dispatch">): Promise<boolean> {
  const isSameCase = claimWizard.join();
  return Boolean(await confirmed(context, { message: GIVE_UP_QUESTION })) && isSameCase();
}

/** All in one turn: what the caller does next belongs to the new case. */
function startAnew({ dispatch, updateHistory }: HandlerContext): void {
  const { Opened } = LiveCallActions.Actions;
  updateHistory(pageHas("ownCases") ? "/live" : "/draftCases");
  dispatch(Opened());
  dispatch(UIActions.Actions.HideMenu());
}
