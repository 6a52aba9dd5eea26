import { reportFailure } from "../../common/actions/attempt";
import { allTexts } from "../../common/actions/TextState";
import {
  caseText,
  claimText,
  closeText,
  isBeingSubmitted,
  isClosed,
  keepSending,
  sendOnce,
  type UnsavedText,
  unsavedWorkIn,
  type WrittenText,
} from "../../common/actions/unsavedTexts";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { autosaveAfter } from "../../common/utils/typing/autosave";
import { holdWork } from "../../common/utils/typing/unsavedWork";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../store";
import { isSameReport } from "../utils/isSameReport";
import { forgetAnswer, unsavedAnswer } from "./answerSaving";
import { LiveCallActions } from "./LiveCallActions";
import { openCase } from "./openCase";
import { prepareSubmissionData } from "./prepareSubmissionData";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const autosave = autosaveAfter(2000);

let page: Context | null = null;

/** What has left the screen, by the text that is still to be saved of it. */
const leftReports = new WeakMap<WrittenText, Persistent<OpenCase> | null>();

const openText = () => unsavedWorkIn(page && unsavedText(page));

/** For as long as the page is open. */
export function holdOpenText(context: Context): void {
  page = context;
  holdWork(openText);
}

/** Some time after the last of several edits. When it fails nobody is disturbed: the next save takes them along. */
export function saveSoon({ dispatch }: Pick<Context, "dispatch">): void {
  autosave.saveSoon(() => dispatch(LiveCallActions.Actions.SaveDraftNow(() => {})));
}

/** What is sent or saved now needs no save later. */
export const dropAutosave = autosave.drop;

/** What the specialist writes on the open case, as it is now; null when there is nothing to save. */
export function currentText(context: Context): UnsavedText | null {
  return unsavedAnswer() ?? currentDraft(context);
}

function currentDraft(context: Context): UnsavedText | null {
  const call = openCase(context);
  const isEnded = call?.get("released") || call?.get("submitted");
  // Then an answer is written, not the first report.
  const isReported = call?.get("clarified") || call?.get("isAddendum");
  const fields = isEnded || isReported ? null : prepareSubmissionData(context.currentState<SpecialistState>());
  if (!call || !fields) return null;
  const onSaved = () => void context.dispatch(LiveCallActions.Actions.SavedDraft(call));
  return { ...caseText("/consultation/draft", fields), onSaved };
}

/** Only what was edited here: elsewhere the case may have been written on since. */
export function unsavedText(context: Context): UnsavedText | null {
  const call = openCase(context);
  if (call && isBeingSubmitted(`case ${call.get("id")}`)) return null;
  const text = unsavedAnswer() ?? (call?.get("hasUnsavedEdits") ? currentDraft(context) : null);
  return text && { ...text, onGone: () => closeText(context, text.name) };
}

/** Before another case takes the screen. That has to wait for one answer, whatever it says, and for no more. */
export async function saveBeforeSwitch(context: Context): Promise<void> {
  const text = unsavedText(context);
  if (text) await trySaving(text);
}

/** What the server doesn't have by now follows while another case is shown already. */
export function saveEditsBehind(context: Context): void {
  const text = unsavedText(context);
  dropAutosave();
  forgetAnswer();
  if (!text) return;
  leftReports.set(text, openCase(context));
  void keepSending(context, text);
}

/** For a request that brings the live call, which waits for no save: it comes with the report that was left there. */
export function watchLeftReports(): (read?: CaseRecord | null) => CaseRecord | null | undefined {
  const reports = allTexts().map(({ left }) => left && leftReports.get(left.text));
  return (read) => {
    const report = plain<OpenCase>(reports.find((each) => each && isSameId(each.get("id"), read?.id)));
    if (!read || !report) return read;
    const { draftSummary, reassignment } = report;
    return { ...read, draftSummary, reassignment } as OpenCase;
  };
}

/** Before the current call is read again, whose case the answer may be on. */
export async function saveAnswerNow(): Promise<void> {
  const text = unsavedAnswer();
  if (text && !isBeingSubmitted(text.name)) await trySaving(text);
}

async function trySaving(text: UnsavedText): Promise<void> {
  if (isClosed(text.name)) return;
  try {
    if (await sendOnce(text)) text.onSaved();
  } catch (error) {
    reportFailure(error);
  }
}

/** The case is given back, or its report is sent: nothing of it is to be saved any more. */
export function forgetText(id: Id): void {
  claimText(`case ${id}`);
  dropAutosave();
  forgetAnswer();
}

/**
 * For a request that brings a case: tells at its end whether the report has been edited here since the server read it.
 * Then the draft in the answer is the older one.
 */
export function watchDraft(context: Pick<Context, "currentState">): () => boolean {
  const before = openCase(context);
  return () => !isSameReport(before, openCase(context)) || Boolean(before?.get("hasUnsavedEdits"));
}

/** The same for another question that was asked since: words for one are no answer to the next. */
export function watchQuestion(context: Pick<Context, "currentState">, id: Id): (read?: CaseRecord | null) => boolean {
  const before = openCase(context);
  const isSameCase = isSameId(before?.get("id"), id);
  const known = before?.get("clarified") ? before.get("request")?.get("question")?.last()?.get("id") : "none";
  return (read) => isSameCase && Boolean(read?.clarified) && read?.request?.question?.at(-1)?.id !== known;
}
