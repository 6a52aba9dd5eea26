/*
 * Sends the report or answer of one case and sees it through to its end. `submitText` sends under
 * the busy cover, wrapped in helpers that look for a lost answer and notice when the case has gone
 * to somebody else. On success the store is told, a notice appears and the screen is left; on
 * failure the saving of the draft is taken up again and `tellFailure` explains. There is a third
 * end, where the text is refused and neither of these follows. What is known of earlier tries is
 * kept under the text's name and shared between calls.
 */
import { reportFailure } from "../../common/actions/attempt";
import { confirmed } from "../../common/actions/confirmed";
import { pastLostAnswer, UnclearEnd } from "../../common/actions/lostAnswers";
import { notify } from "../../common/actions/notify";
import { textNamed } from "../../common/actions/TextState";
import { UIActions } from "../../common/actions/UIActions";
import {
  type CaseText,
  caseText,
  hasGone,
  holdBack,
  isClosed,
  keepSending,
  notePerhapsArrived,
  refuseText,
  sendOnce,
  sendText,
  type TextAnswer,
  textArrived,
  whileSubmitting,
} from "../../common/actions/unsavedTexts";
import { whileBusy } from "../../common/actions/whileBusy";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import { isReported } from "../../common/utils/cases/isReported";
import { closeAddress } from "../../common/utils/pages/history";
import { fetchedAhead } from "../../common/utils/pages/later";
import { reloadPage } from "../../common/utils/pages/openPage";
import { SOUND_SENT } from "../../common/utils/screen/sounds";
import type { RequestFields } from "../../common/utils/server/formEncode";
import { failureOf, isLost } from "../../common/utils/server/http";
import { Refusal } from "../../common/utils/server/mustSucceed";
import { path } from "../../common/utils/server/path";
import type { DeferredAction, HandlerContext } from "../../common/utils/store/buildActions";
import { centred, type Message } from "../../common/utils/texts/markup";
import { isStillTheirs, readCase } from "./checkOpenCase";
import { currentText, dropAutosave, forgetText, saveSoon, unsavedText, watchQuestion } from "./draftSaving";
import { goHome } from "./goHome";
import { isOpen, isShown, watchScreen } from "./openCase";
import { SpecialistDashboardActions } from "./SpecialistDashboardActions";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

type Submission = Omit<CaseText, "name"> & {
  isErs?: boolean;
  /** What the slices are told once the server has it. */
  submitted: DeferredAction<unknown>;
  /** Where the specialist goes on, unless another case has taken the screen. */
  leave?: () => unknown;
  failureText?: (status: number) => Message;
};

const fetchUndoNotice = fetchedAhead(() => import("./undoNotice"));

/**
 * In milliseconds, from the dispatches and the notice to leaving the case.
 */
const LEAVE_DELAY = 500;

export const sentText = (isErs = false): string => (isErs ? "Case sent to eRS outbox" : "Report sent!");

export const EMPTY_VALUE_ERROR = centred("Please make sure you enter a value in every required field.");
export const OUTCOME_ERROR = centred(
  "The outcome selected requires a redirection destination. Please check the form to make sure a service has been selected. If problem persists please try refresh the page.",
);

/**
 * By HTTP status. Whatever isn't listed gets the network message of `submissionFailure`.
 */
const FAILURES: Record<number, string> = {
  400: "Please check all fields have been completed before submitting your report.",
  403: "You do not have permission to submit a report for this case. Your session may have expired. Please check and refresh the page.",
  404: "The case is not found.",
  405: "The form was updated while you were entering data. Please refresh the page and try again. Please note that any content you have entered will be lost.",
};

/** A report or an answer goes to the referrer. Until the server has it, it can be edited and saved as before. */
export async function submitText(context: Context, submission: Submission): Promise<void> {
  const { isErs, submitted, leave = goHome, failureText, address, fields } = submission;
  const { id } = fields;
  const text = caseText(address, fields);
  const { dispatch } = context;
  // An earlier try without an answer may have reached the server. Such a text isn't treated as
  // given up even if it is closed, because the search for a lost answer can still find it.
  const mayHaveArrived = textNamed(text.name).unanswered.size > 0;
  const isGivenUp = isClosed(text.name) && !mayHaveArrived;
  // These are taken before the first wait. Later the specialist may be at another case, and the
  // watchers and the draft must still belong to this one.
  const isAskedAnew = watchQuestion(context, id);
  const isScreenKept = watchScreen(context);
  const draft = currentText(context);
  const unsaved = unsavedText(context);
  /** Whoever leaves while the server is busy finds the text in the draft. */
  let isSaved = !unsaved;
  // A failed save becomes false instead of an error, so it can't bring down the submission, and a
  // later call may try again. After a successful one further calls do nothing.
  const saveMeanwhile = async (isLatest: () => boolean): Promise<void> => {
    if (!unsaved || isSaved) return;
    isSaved = await sendOnce(unsaved, isLatest).then(Boolean, () => false);
  };
  // From here on no autosave is pending, so every failure below has to start the saving again.
  dropAutosave();
  try {
    await whileBusy(context, async () => {
      // A text that was given up is sent only after the server has confirmed that the case still
      // waits for it. Otherwise it is refused, and the specialist stays where they are.
      if (isGivenUp) {
        if (!(await isToBeSent(context, id, isAskedAnew))) {
          refuse(context, text);
          return;
        }
        await textArrived(text.name);
      }
      const send = () => sendText(text, saveMeanwhile);
      const submit = () => pastLostAnswer(context, text, send, () => findSent(context, id));
      // From the inside out: the text is sent, a lost answer is looked up with `findSent`, and a
      // failure is checked against who has the case now.
      const answer = await whileSubmitting(text.name, () => orTooLate(context, text, submit), unsaved);
      // Given up meanwhile, or its writer has been told.
      if (!answer) return;
      // Only now is the written text dropped: any earlier, and a failure would leave nothing to
      // save again.
      forgetText(id);
      dispatch(submitted);
      dispatch(SpecialistDashboardActions.Actions.RemoveCaseFromLocalIncompleteCases(id));
      SOUND_SENT.play();
      // Not awaited, so the notice can't hold up leaving. The plain message stands in only when
      // the module fails to load; an error within `tellSent` goes to the report, and the
      // specialist isn't told twice.
      fetchUndoNotice()
        .then(
          ({ tellSent }) => tellSent(context, id, isErs),
          () => notify("success", sentText(isErs)),
        )
        .catch(reportFailure);
      await new Promise((resolve) => setTimeout(resolve, LEAVE_DELAY));
      closeAddress(path`/cases/${id}`);
      // Asked after the delay, so a case that was opened during that half second keeps the screen.
      if (isScreenKept()) await leave();
    });
  } catch (error) {
    if (draft && error instanceof UnclearEnd) notePerhapsArrived(draft);
    // With the case still open, the current text is saved in a while. If it isn't, the text taken
    // at the start is sent on behind, without waiting, so that the message isn't delayed.
    if (unsaved && isOpen(context, id)) saveSoon(context);
    else if (unsaved) void keepSending(context, unsaved);
    await tellFailure(context, id, error, failureText);
  }
}

/** A refused save may have been the server's slip, and a case that was moved may be back with its specialist. */
async function isToBeSent(context: Context, id: Id, isAskedAnew: ReturnType<typeof watchQuestion>): Promise<boolean> {
  try {
    const answer = await readCase(id);
    return answer !== undefined && isStillTheirs(context, answer) && !isAskedAnew(answer.call);
  } catch (error) {
    reportFailure(error);
    // If the case can't be read, sending is tried all the same, and the submission then shows how
    // things stand.
    return true;
  }
}

/** A colleague's report is none of what was sent here. */
async function findSent(context: Context, id: Id): Promise<TextAnswer | undefined> {
  const call = (await readCase(id))?.call;
  const isOwn = call && isSameId(call.specialistId, context.currentState().get("user").get("id"));
  // Queued counts as sent, as the report may not be out yet. Undefined means that no trace was
  // found, not that sending failed.
  return isOwn && (call.summaryQueued || isReported(call)) ? { success: true } : undefined;
}

/** Somebody else has the case by now, or it has its report: then the text stays, to be copied, and nothing comes back. */
async function orTooLate(
  context: Context,
  text: CaseText,
  submit: () => Promise<TextAnswer | undefined>,
): Promise<TextAnswer | undefined> {
  const { id } = text.fields;
  try {
    const answer = await submit();
    // A refusal can come in an answer that arrived well. Thrown, it takes the same way as a failed
    // request.
    if (answer && !answer.success) throw new Refusal(answer);
    return answer;
  } catch (error) {
    const mayHaveGone = hasGone(error) || (isLost(error) && !(error instanceof UnclearEnd));
    if (!mayHaveGone) throw error;
    // The case is read again before the text is refused. If that fails too, it counts as still
    // theirs, and the first error is passed on.
    const isTheirs = await readCase(id).then(
      (answer) => answer !== undefined && isStillTheirs(context, answer),
      () => true,
    );
    if (isTheirs) throw error;
    reportFailure(error);
    // Otherwise the next `submitText` would take the text for one that may have arrived and skip
    // its check.
    textNamed(text.name).unanswered.clear();
    refuse(context, text);
    // Tells `submitText` to stop without a success notice, a failure message or leaving.
    return undefined;
  }
}

function refuse(context: Context, { name, fields }: CaseText): void {
  const { id } = fields;
  if (isOpen(context, id)) {
    refuseText(context, name);
  } else {
    // Another case, perhaps a call, has the screen: the text can be copied nowhere else.
    holdBack(name);
    context.dispatch(UIActions.Actions.ShowAlert({ title: `Case ${id}`, message: notSent(fields) }));
  }
}

function notSent(fields: RequestFields): string {
  // Of the fields "Benign" and "0" are listed, while "true", "null" and blanks are left out. Keys
  // without the prefix, such as the outcome, aren't text to copy.
  const answers = Object.entries(fields).filter(([key, value]) => key.startsWith("fields_") && isWritten(value));
  const reason = "What you wrote was not sent: the case was answered, or somebody else has it now.";
  return [`${reason} Please copy what you still need:`, ...answers.map(([, value]) => value)].join("\n\n");
}

/** Ticks say nothing without their question. */
const isWritten = (value: unknown): boolean => !["", "null", "true", "false"].includes(String(value ?? "").trim());

/** Says why the text of a case did not reach the server. */
export async function tellFailure(
  context: Context,
  id: Id,
  error: unknown,
  textOf: (status: number) => Message = submissionFailure,
): Promise<void> {
  reportFailure(error);
  const { status, answer } = failureOf(error);
  // The page has told these itself.
  if (status === 401 || status === 415) return;
  const isAtCase = isShown(context, id);
  // Only for the case on screen, because accepting reloads the page, which would disturb work on
  // another case.
  if (status === 406 && isAtCase) {
    const { message: reason = "" } = (answer ?? {}) as { message?: string };
    const retry = "Server validation error. Please click on OK to try and submit the case again.";
    const message = `${reason} ${retry}`.trim();
    const isAccepted = await confirmed(context, { message, hideCancel: true, okLabel: "OK", okStyle: "danger" });
    if (isAccepted) reloadPage();
    return;
  }
  // Away from the case the title names it, or the message would seem to be about what is on
  // screen.
  const title = isAtCase ? undefined : `Case ${id}`;
  const message = error instanceof UnclearEnd ? centred(error.message) : textOf(status);
  await context.dispatch(UIActions.Actions.ShowAlert({ title, message }));
}

function submissionFailure(status: number): Message {
  // A status of 0 is shown as [1000]; any other unlisted one appears as it is, such as [500].
  const unknown = `Your device is disconnected from the network. Please check and refresh the page. [${status || 1000}]`;
  return centred(FAILURES[status] ?? unknown);
}
