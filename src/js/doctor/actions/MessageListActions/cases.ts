import { attempt } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { followLink } from "../../../common/utils/history";
import { http } from "../../../common/utils/http";
import { html } from "../../../common/utils/markup";
import { mustSucceed } from "../../../common/utils/mustSucceed";
import { SOUND_SENT } from "../../../common/utils/sounds";
import type { MessageListActions } from ".";
import type { CaseListsState } from "./lists";

type MessageList = typeof MessageListActions.Actions;

/** What the server says of an operation. */
type Outcome = { success: boolean };

type CaseRating = { id: Id; rating: number };

type Draft = { id: Id; post?: boolean; [field: string]: unknown };

/** The sound is heard before the list takes the page. */
const SENT_DELAY = 100;

/** What the referrer does with one case of a list. The server decides what becomes of it. */
export const caseHandlers = {
  /** Tells whether the server took the rating. */
  async RateCase(
    context: HandlerContext,
    { id, rating, callback }: CaseRating & { callback?: () => void },
  ): Promise<boolean> {
    const { RatedCase }: MessageList = context.Actions;
    context.dispatchMe();
    const rated = await attempt(context, async () => {
      mustSucceed(await http.post("/consultation/rate", { id, rating }));
      if (callback) callback();
      else await context.dispatch(RatedCase({ id, rating }));
      return true;
    });
    return rated ?? false;
  },

  RatedCase: SimpleAction<CaseRating>(),

  async SendReminder(context: HandlerContext, id: Id): Promise<void> {
    const { RefreshMessages, SentReminder }: MessageList = context.Actions;
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe();
    const answer = await attempt(context, () => http.post<Outcome>("/consultation/remind", { id }));
    if (!answer) return;
    if (answer.success) {
      await context.dispatch(SentReminder(answer));
      await context.dispatch(RefreshMessages());
    } else {
      await context.dispatch(ShowAlert("The specialist could not be reminded. Please try again later."));
    }
  },

  async SentReminder({ dispatch, dispatchMe }: HandlerContext<Outcome>, answer: Outcome): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    await dispatch(ShowAlert("The specialist has been reminded to submit the report as soon as possible."));
    dispatchMe(answer);
  },

  async RetractConsultation(context: HandlerContext, id: Id): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe();
    const answer = await attempt(context, () => http.post<Outcome>("/consultation/retract", { id }));
    if (!answer) return;
    const result = answer.success
      ? "has been saved to drafts."
      : "could not be saved to drafts. Please refresh the list and try again.";
    await context.dispatch(ShowAlert(html`<p class="text-center">Case ${id} ${result}</p>`));
    if (answer.success) reloadWhatIsShown(context);
  },

  /**
   * Gives back the saved case, or fails; with `post` the case is sent instead. No plain action: the one of this name
   * carries a draft into the wizard.
   */
  async SaveDraftConsultation(context: HandlerContext, draft: Draft): Promise<CaseRecord | undefined> {
    const save = (): Promise<Outcome & { consultation?: CaseRecord }> =>
      http.post("/consultation/updateDraftText", draft);
    if (draft.post) {
      const answer = await attempt(context, save);
      if (answer) finishSending(context, draft.id, answer);
      return undefined;
    }
    const { success, consultation } = await whileBusy(context, save);
    if (!success) throw new Error("The server did not save the draft");
    return consultation;
  },

  async DeleteConsultation(context: HandlerContext, id: Id): Promise<void> {
    const { RefreshMessages }: MessageList = context.Actions;
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe();
    const answer = await attempt(context, () => http.post<Outcome>("/consultation/delete", { id }));
    if (answer) await context.dispatch(answer.success ? RefreshMessages() : ShowAlert(`Case : ${id} deletion failure`));
  },

  async ResubmitConsultation(context: HandlerContext, id: Id): Promise<void> {
    const { RefreshMessages }: MessageList = context.Actions;
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe();
    const answer = await attempt(context, () => http.post<Outcome>("/consultation/resubmit", { id }));
    if (!answer) return;
    const result = answer.success ? "is re-submitted" : "re-submission failure";
    await context.dispatch(ShowAlert(`Case : ${id} ${result}`));
    if (answer.success) await context.dispatch(RefreshMessages());
  },
};

function finishSending({ dispatch }: HandlerContext, id: Id, { success }: Outcome): void {
  if (!success) {
    const { ShowAlert } = UIActions.Actions;
    dispatch(ShowAlert(`Case : ${id} could not be sent. Please check all required fields and try again.`));
    return;
  }
  SOUND_SENT.play();
  setTimeout(() => followLink("/consultations/outstanding"), SENT_DELAY);
}

/** The case may have been listed in one of several places; nobody waits for the list. */
async function reloadWhatIsShown({ Actions, currentState, dispatch }: HandlerContext): Promise<void> {
  const { RefreshMessages }: MessageList = Actions;
  const address = window.location.hash;
  // The practice's inbox reloads itself.
  if (address.includes("inbox")) return;
  // A case list that is opened from the sidebar leaves the former address as it was.
  const isListShown = currentState<CaseListsState>().getIn(["messageList", "period"]) !== null;
  if (address.includes("patients") && !isListShown) {
    const { PatientListActions } = await import("../PatientListActions");
    await dispatch(PatientListActions.Actions.RefetchPatientConsultations());
  } else {
    await dispatch(RefreshMessages());
  }
}
