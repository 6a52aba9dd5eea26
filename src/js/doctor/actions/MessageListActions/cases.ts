/*
 * Carries out what the referrer does with a single case: rate, remind, retract, save or send a
 * draft, delete and resubmit. Most operations go through attempt, which gives undefined after a
 * failure, so the steps that follow a success are skipped. Rating, retracting and deleting also
 * look at the case after a failure, because the operation may have been done all the same. The
 * list is refreshed after the alert, where there is one.
 */
import { attempt } from "../../../common/actions/attempt";
import { Finding } from "../../../common/actions/Finding";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { claimText } from "../../../common/actions/unsavedTexts";
import { fetchCase, isDeleted, whereabouts } from "../../../common/actions/whereabouts";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { followLink } from "../../../common/utils/pages/history";
import { SOUND_SENT } from "../../../common/utils/screen/sounds";
import { http, isLost } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { html, type Message } from "../../../common/utils/texts/markup";
import { tellRated } from "../../utils/ratedElsewhere";
import { MessageListActions } from ".";
import { reloadWhatIsShown } from "./reloadWhatIsShown";

/** What the server says of an operation. */
type Outcome = { success: boolean };

export type CaseRating = { id: Id; rating: number };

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
    const { RatedCase } = MessageListActions.Actions;
    context.dispatchMe();
    // mustSucceed turns a refusal into an error, so that a refused rating is looked up as well.
    // Both ways end in a number of stars.
    const send = async () => {
      mustSucceed(await http.post("/consultation/rate", { id, rating }));
      return rating;
    };
    // The first stars count, whichever tab or try has given them: any others are refused.
    const look = async () => (await fetchCase(id))?.rating || undefined;
    const rated = await attempt(context, async () => {
      // These may be other stars than the ones sent: if 4 are refused and the case already has 2,
      // given is 2, and RatedCase puts 2 in the list.
      const given = await pastFailure(send, look);
      tellRated(id);
      // A caller with a callback takes over from here, and RatedCase is not dispatched for it.
      if (callback) callback();
      else await context.dispatch(RatedCase({ id, rating: given }));
      return true;
    });
    return rated ?? false;
  },

  RatedCase: SimpleAction<CaseRating>(),

  async SendReminder(context: HandlerContext, id: Id): Promise<void> {
    const { RefreshMessages, SentReminder } = MessageListActions.Actions;
    context.dispatchMe();
    const answer = await attempt(
      context,
      () => http.post<Outcome>("/consultation/remind", { id }),
      "The specialist could not be reminded. Please try again later.",
    );
    if (!answer) return;
    // SentReminder waits for its alert before it passes the answer on, so the refresh comes last.
    await context.dispatch(SentReminder(answer));
    await context.dispatch(RefreshMessages());
  },

  async SentReminder({ dispatch, dispatchMe }: HandlerContext<Outcome>, answer: Outcome): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    await dispatch(ShowAlert("The specialist has been reminded to submit the report as soon as possible."));
    dispatchMe(answer);
  },

  async RetractConsultation(context: HandlerContext, id: Id): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    // Taken before the request, so that it can tell later whether something else has claimed the
    // main view meanwhile.
    const isUntouched = claimMainView.join();
    context.dispatchMe();
    // The list would take the place of a call that was answered meanwhile.
    const reload = (): void => {
      if (isUntouched()) reloadWhatIsShown(context);
    };
    const tell = (result: string): Message => html`<p class="text-center">Case ${id} ${result}</p>`;
    const send = () => http.post<Outcome>("/consultation/retract", { id });
    // Decides by the case itself what a failed retraction means. A draft is a success, whoever
    // made it one. Otherwise a lost answer leaves the general message, and a refusal is explained
    // by where the case is now.
    const look = async (error: unknown): Promise<Outcome | undefined> => {
      const call = await fetchCase(id);
      if (call?.draft) return { success: true };
      if (isLost(error)) return undefined;
      // The list on screen still shows the case as it was before a colleague or the patient got
      // it, so it is loaded again although the retraction failed.
      reload();
      // The second sentence needs a case to speak of. Without one, the text of whereabouts stands
      // alone.
      throw new Finding(whereabouts(id, call) + (call ? " It can't be saved to drafts any more." : ""));
    };
    const answer = await attempt(
      context,
      () => pastFailure(send, look),
      tell("could not be saved to drafts. Please refresh the list and try again."),
    );
    if (!answer) return;
    await context.dispatch(ShowAlert(tell("has been saved to drafts.")));
    reload();
  },

  /**
   * Gives back the saved case, or fails; with `post` the case is sent instead. No plain action: the one of this name
   * carries a draft into the wizard.
   */
  async SaveDraftConsultation(context: HandlerContext, draft: Draft): Promise<CaseRecord | undefined> {
    const save = (): Promise<Outcome & { consultation?: CaseRecord }> =>
      http.post("/consultation/updateDraftText", draft);
    // Sending uses the same request as saving, and the flag goes along in the draft. The result is
    // undefined whether or not it worked, so a caller learns nothing from it.
    if (draft.post) {
      const refused = `Case : ${draft.id} could not be sent. Please check all required fields and try again.`;
      if (await attempt(context, save, refused)) finishSending();
      return undefined;
    }
    // Unlike sending, saving shows no message of its own: errors reach the caller, and a refusal
    // is turned into one below.
    const { success, consultation } = await whileBusy(context, save);
    if (!success) throw new Error("The server did not save the draft");
    return consultation;
  },

  async DeleteConsultation(context: HandlerContext, id: Id): Promise<void> {
    const { RefreshMessages } = MessageListActions.Actions;
    context.dispatchMe();
    const send = () => http.post<Outcome>("/consultation/delete", { id });
    // A refusal is final here. Only after a lost answer is the case looked up, and one that is
    // gone counts as deleted.
    const look = ifLost(() => isDeleted(id));
    const answer = await attempt(context, () => pastFailure(send, look), `Case : ${id} deletion failure`);
    if (!answer) return;
    // Not before: a draft that is kept still needs the text that is waiting for the server.
    claimText(`case ${id}`);
    await context.dispatch(RefreshMessages());
  },

  async ResubmitConsultation(context: HandlerContext, id: Id): Promise<void> {
    const { RefreshMessages } = MessageListActions.Actions;
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe();
    // A failure is reported without looking at the case, and neither the alert nor the refresh
    // follows.
    const answer = await attempt(
      context,
      () => http.post<Outcome>("/consultation/resubmit", { id }),
      `Case : ${id} re-submission failure`,
    );
    if (!answer) return;
    await context.dispatch(ShowAlert(`Case : ${id} is re-submitted`));
    await context.dispatch(RefreshMessages());
  },
};

/**
 * Leaves for the outstanding cases 100 milliseconds after the sound has started, as changing the
 * page at once could cut it off.
 */
function finishSending(): void {
  SOUND_SENT.play();
  setTimeout(() => followLink("/consultations/outstanding"), SENT_DELAY);
}
