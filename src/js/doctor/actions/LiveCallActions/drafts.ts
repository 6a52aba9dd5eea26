import { attempt, notCompleted, quietly, reportFailure } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { confirmedResend } from "../../../common/actions/confirmedResend";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import { isFreeInOtherTabs, textArrived } from "../../../common/actions/unsavedTexts";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { centred } from "../../../common/utils/texts/markup";
import { claimWizard } from "../caseInWizard";
import { noteSaved, saveBehind } from "../draftSaving";
import { MessageListActions } from "../MessageListActions";
import { reloadWhatIsShown } from "../MessageListActions/reloadWhatIsShown";
import { closedToWriting } from "../whileOffered";
import { LiveCallActions } from ".";

const PREVIOUS_CASES = { offset: 0, max: 10 };
const NOT_SAVED = "Your last changes to this case could not be saved. Please try again.";

/** Written cases that are taken up again, and the recordings that go with them. */
export const draftHandlers = {
  DeletedDraft: SimpleAction(),

  /** By its own address: the list of drafts is where the referrer comes back to. */
  async ShowDraftCase({ dispatch }: HandlerContext, id: Id): Promise<void> {
    const { EditDraftConsultation, Open } = LiveCallActions.Actions;
    const { FetchMessages } = MessageListActions.Actions;
    await dispatch(Open());
    const drafts = dispatch(FetchMessages({ period: "drafts", offset: 0 }));
    const isUntouched = claimMainView.join();
    await drafts;
    if (isUntouched()) await dispatch(EditDraftConsultation(id));
  },

  /** As long as it has not been sent. Tells whether it is open now. */
  async EditDraftConsultation(context: HandlerContext<NewCall>, id: Id): Promise<boolean> {
    const { PreparePreviousConsultations } = LiveCallActions.Actions;
    const draft = await readCase(context, id, path`/consultation/readDraft/${id}`);
    if (!draft) return false;
    if (draft.status !== "TERMINATED") {
      const message = centred(`The case (ID: ${id}) has already been sent.`);
      await context.dispatch(UIActions.Actions.ShowAlert(message));
      return false;
    }
    context.dispatchMe(draft);
    noteSaved(draft.inputForm);
    holdScreen(context);
    tellIfClosed(context, draft).catch(reportFailure);
    await context.dispatch(PreparePreviousConsultations(PREVIOUS_CASES));
    return true;
  },

  /** The patient has answered; the referrer chooses the service next. */
  async EditQuestionConsultation(context: HandlerContext<NewCall>, id: Id): Promise<void> {
    const { FetchedHospitals, FetchHospitalSpecialities } = LiveCallActions.Actions;
    const answered = await readCase(context, id, path`/consultation/readQuestionCase/${id}`);
    if (!answered) return;
    context.dispatchMe(answered);
    holdScreen(context);
    await context.dispatch(FetchHospitalSpecialities({ callback: () => context.dispatch(FetchedHospitals()) }));
  },

  /** A booked case is only looked up: the wizard stays with the one that it has. */
  async EditCallConsultation(context: HandlerContext<BookingEntry>, id: Id): Promise<void> {
    const { PreparePreviousConsultations } = LiveCallActions.Actions;
    const [isSameCase, isUntouched] = [claimWizard.join(), claimMainView.join()];
    const booked = await quietly(context, () => http.get<BookingEntry>(path`/consultation/readBooking/${id}`));
    if (!booked || !isSameCase() || !isUntouched()) return;
    context.dispatchMe(booked);
    holdScreen(context);
    await context.dispatch(PreparePreviousConsultations(PREVIOUS_CASES));
  },

  async ResendExpiredQuestion(context: HandlerContext, id: Id): Promise<void> {
    const isUntouched = claimMainView.join();
    if (!(await confirmedResend(context))) return;
    await context.dispatch(UserActions.Actions.ResendPatientToAnswerQuestion({ id }));
    // Also after a refusal, or a lost answer: the patient may have the new link by then.
    if (isUntouched()) await reloadWhatIsShown(context);
  },

  TranscribedRecording: SimpleAction<{ uuid: string }>(),

  async RemoveTranscribedRecording(context: HandlerContext<string>, uuid: string): Promise<void> {
    const message = "Are you sure you want to delete the selected recording?";
    if (await confirmed(context, { message })) context.dispatchMe(uuid);
  },
};

/** What was written on it before goes to the server first: the form would show the older text. */
async function readCase(context: HandlerContext<NewCall>, id: Id, address: string): Promise<NewCall | undefined> {
  saveBehind();
  const isLatest = claimWizard();
  const isUntouched = claimMainView();
  const hasArrived = await attempt(context, () => textArrived(`case ${id}`).then(() => true), NOT_SAVED);
  if (!hasArrived || !(await isFreeInOtherTabs(context, `case ${id}`))) return undefined;
  const isWanted = (): boolean => isLatest() && isUntouched();
  const read = () => http.get<NewCall>(address);
  const found = await attempt(context, read, (error) => (isWanted() ? notCompleted(error) : undefined));
  return isWanted() ? found : undefined;
}

/** Whoever goes on with it reads at once where its patient is to be sent instead. What was written stays. */
async function tellIfClosed({ dispatch }: Pick<HandlerContext, "dispatch">, draft: NewCall): Promise<void> {
  const isSameCase = claimWizard.join();
  const isUntouched = claimMainView.join();
  const message = await closedToWriting(draft);
  const title = draft.pathwayName ?? draft.specialityName;
  if (message && isSameCase() && isUntouched()) dispatch(UIActions.Actions.ShowAlert({ title, message }));
}

function holdScreen({ dispatch }: Pick<HandlerContext, "dispatch">): void {
  const { DisableBack, DisableNavigation, HideSidebar } = UIActions.Actions;
  // The list that it was opened from would cover it, if that is being brought up to date.
  claimMainView();
  for (const action of [DisableNavigation, DisableBack, HideSidebar]) dispatch(action());
}
