/*
 * Opens and closes the error, confirmation, prompt and NHS number dialogs. A dialog's options,
 * callback included, lie in the `ui` state while it is open, and the handler that closes it
 * fetches the callback from there. `UIActions` is used only inside the handlers, because it is
 * itself built from them.
 */
import type {
  AlertOptions,
  ConfirmationAnswer,
  ConfirmationOptions,
  NhsNumberPromptOptions,
  PromptAnswer,
  PromptedPatient,
  PromptOptions,
} from "../../records/dialogs";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import type { Message } from "../../utils/texts/markup";
import { UIActions } from ".";

export const dialogHandlers = {
  ShowErrorModal: SimpleAction<Message | AlertOptions | undefined>(),

  HideErrorModal({ currentState, dispatchMe }: HandlerContext): void {
    // Runs before the dispatch, while the callback's entry is still in the state. Without a
    // callback the dialog just closes.
    currentState().getIn(["ui", "showErrorCallback"])?.();
    dispatchMe();
  },

  async ShowAlert({ dispatch }: HandlerContext, alert: Message | AlertOptions | undefined): Promise<void> {
    const { ShowErrorModal } = UIActions.Actions;
    await dispatch(ShowErrorModal(alert));
  },

  ShowConfirmation: SimpleAction<ConfirmationOptions>(),

  /** The callback runs on a later turn, so that a question which it asks is not closed with this one. */
  HideConfirmation({ currentState, dispatchMe }: HandlerContext<ConfirmationAnswer>, answer: ConfirmationAnswer): void {
    // Fetched before the dispatch that closes the question and takes its options along.
    const callback = currentState().getIn(["ui", "showConfirmation", "callback"]);
    dispatchMe(answer);
    if (callback) setTimeout(() => callback(answer));
  },

  ShowPrompt: SimpleAction<PromptOptions>(),

  /** The callback still sees its prompt's options in the state. */
  HidePrompt({ currentState, dispatchMe }: HandlerContext<PromptAnswer>, answer: PromptAnswer): void {
    currentState().getIn(["ui", "showPrompt", "callback"])?.(answer);
    dispatchMe(answer);
  },

  async ShowNhsNumberPrompt(
    { dispatch, dispatchMe }: HandlerContext<NhsNumberPromptOptions>,
    options: NhsNumberPromptOptions,
  ): Promise<void> {
    const { CheckNhsNumber } = UIActions.Actions;
    // The prompt has to be in the state before the look-up starts, since answers are accepted only
    // for the search that the prompt holds.
    await dispatchMe(options);
    const { nhsNumber, noTestPatient, noConfirmation } = options;
    if (nhsNumber) await dispatch(CheckNhsNumber({ nhsNumber, noTestPatient, noConfirmation }));
  },

  HideNhsNumberPrompt(
    { currentState, dispatchMe }: HandlerContext<PromptedPatient | null>,
    patient: PromptedPatient | null,
  ): void {
    currentState().getIn(["ui", "showNhsNumberPrompt", "callback"])?.(patient);
    dispatchMe(patient);
  },
};
