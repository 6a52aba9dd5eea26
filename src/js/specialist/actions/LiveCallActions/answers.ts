/*
 * Keeps, saves and sends the answer that is written to a reported case. Each edit is noted as an
 * unsaved text and saved after a pause; SaveAnswer sends that text at once and then closes the
 * case or runs the caller's step, while SubmitAnswer checks the outcome and hands the answer to
 * submitText. The noted text is shared between them and has a name, under which it can be closed
 * once the server no longer takes it.
 */
import { UIActions } from "../../../common/actions/UIActions";
import { closeText, hasGone, isClosed, sendText } from "../../../common/actions/unsavedTexts";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { type AnswerSubmission, noteAnswer } from "../answerSaving";
import { dropAutosave, saveSoon } from "../draftSaving";
import { goHome } from "../goHome";
import { openCase, watchScreen } from "../openCase";
import { hasDestination } from "../prepareSubmissionData";
import { OUTCOME_ERROR, submitText, tellFailure } from "../submitText";
import { LiveCallActions } from ".";

type AnswerToSave = AnswerSubmission & { callback?: () => unknown };

/** What the specialist adds to a case that has its report already. */
export const answerHandlers = {
  /** With each key: it is saved a while after the last one. */
  async AnswerEdited(context: HandlerContext, answer: AnswerSubmission): Promise<void> {
    // Noted before the save is scheduled, as the timer sends what is noted and not what this call
    // was given.
    noteAnswer(answer);
    saveSoon(context);
  },

  /** What follows the save is the caller's; without that it closes the case. */
  async SaveAnswer(context: HandlerContext<AnswerSubmission>, { callback, ...answer }: AnswerToSave): Promise<void> {
    const { dispatch, dispatchMe } = context;
    const isScreenKept = watchScreen(context);
    const text = noteAnswer(answer);
    const proceed = callback ?? goHome;
    // This save takes the place of the timed one, which would otherwise post the same words again.
    dropAutosave();
    // A closed text can't be saved any more, so nothing is sent. Without a callback the specialist
    // may still leave after agreeing to lose it; a callback is not run, as its step relies on a
    // save.
    if (isClosed(text.name)) {
      if (!callback && (await mayLeave(text.name))) await proceed();
      return;
    }
    dispatchMe(answer);
    try {
      await whileBusy(context, async (letGo) => {
        // While the server is busy with the case, its answer can be written on.
        const isSaved = await sendText(text, letGo);
        // A text that gave way to a newer one was not saved itself, so neither the state nor the
        // screen may follow it.
        if (!isSaved) return;
        text.onSaved();
        dispatch(LiveCallActions.Actions.SavedAnswer());
        if (isScreenKept()) await proceed();
      });
    } catch (error) {
      // The text is closed only when its case has gone. After other failures it stays open and can
      // be saved again.
      if (hasGone(error)) closeText(context, text.name);
      else await tellFailure(context, answer.id, error);
    }
  },

  SavedAnswer: SimpleAction(),

  async SubmitAnswer(context: HandlerContext<AnswerSubmission>, answer: AnswerSubmission): Promise<void> {
    const { dispatch, dispatchMe } = context;
    const { id, outcomeId, isErs, reassignmentDepartmentId } = answer;
    dispatchMe(answer);
    const call = plain<OpenCase>(openCase(context));
    // The outcomes are taken from the open case only if it is the one answered; those of another
    // case would check the choice against the wrong list.
    const outcomes = isSameId(call?.id, id) ? call?.specialistOutcomes : undefined;
    if (!hasDestination(outcomes, outcomeId, reassignmentDepartmentId)) {
      await dispatch(UIActions.Actions.ShowAlert(OUTCOME_ERROR));
      return;
    }
    await submitText(context, {
      address: "/consultation/answer",
      fields: { outcomeCheckResult: true, ...answer },
      isErs,
      submitted: LiveCallActions.Actions.SubmittedAnswer(id),
      // A missing status or 0 is shown as 1000: a 503 reads [503], an answer that merely lacks
      // success reads [1000].
      failureText: (status) =>
        `Your session may have expired or you have disconnected from your network. Please check and refresh the page. [${status || 1000}]`,
    });
  },

  SubmittedAnswer: SimpleAction<Id>(),
};
