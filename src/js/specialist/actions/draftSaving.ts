import { reportFailure } from "../../common/actions/attempt";
import { UIActions } from "../../common/actions/UIActions";
import type { Id } from "../../common/records/UserRecord";
import type { HandlerContext } from "../../common/utils/buildActions";
import { failureOf, http } from "../../common/utils/http";
import { mustSucceed, Refusal } from "../../common/utils/mustSucceed";
import type { SpecialistState } from "../store";
import { isSameReport } from "../utils/isSameReport";
import { LiveCallActions } from "./LiveCallActions";
import { openCase } from "./openCase";
import { prepareSubmissionData, type SummarySubmission } from "./prepareSubmissionData";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const REPEAT_DELAY = 5000;

/** The open case's report as it is now; null when there is none to save: given back, or sent. */
export function currentDraft(context: Pick<Context, "currentState">): SummarySubmission | null {
  const call = openCase(context);
  const isClosed = call?.get("released") || call?.get("submitted");
  return isClosed ? null : prepareSubmissionData(context.currentState<SpecialistState>());
}

/** The draft is the open case's, as it is at this moment. */
export async function sendDraft(context: Context, draft: SummarySubmission): Promise<void> {
  const sent = openCase(context);
  forgetDraft(draft.id);
  mustSucceed(await http.post("/consultation/draft", draft));
  if (sent) await context.dispatch(LiveCallActions.Actions.SavedDraft(sent));
}

/** Before another case takes the screen. That has to wait for one answer, whatever it says, and for no more. */
export async function saveBeforeSwitch(context: Context): Promise<void> {
  // A case that was closed may have been written on elsewhere since.
  const isShown = context.currentState().get("ui").get("view") === "call";
  const draft = isShown || openCase(context)?.get("hasUnsavedEdits") ? currentDraft(context) : null;
  try {
    if (draft) await sendDraft(context, draft);
  } catch (error) {
    reportFailure(error);
    if (draft) saveBehind(context, draft);
  }
  saveEditsBehind(context);
}

/** What was typed since the last save follows while another case is shown already. */
export function saveEditsBehind(context: Context): void {
  const draft = openCase(context)?.get("hasUnsavedEdits") ? currentDraft(context) : null;
  if (draft) saveBehind(context, draft);
}

/** By case: what left the screen before the server had it. */
const left = new Map<string, SummarySubmission>();

/** The case is saved anew, or its report has ended. */
export function forgetDraft(id: Id): void {
  left.delete(String(id));
}

function saveBehind(context: Context, draft: SummarySubmission): void {
  const id = String(draft.id);
  const isUnderway = left.has(id);
  left.set(id, draft);
  if (!isUnderway) void keepSending(context, id);
}

async function keepSending({ dispatch }: Context, id: string): Promise<void> {
  for (let draft = left.get(id); draft; draft = left.get(id)) {
    try {
      mustSucceed(await http.post("/consultation/draft", draft));
      if (left.get(id) === draft) left.delete(id);
    } catch (error) {
      reportFailure(error);
      if (!isRefused(error)) {
        await new Promise((resolve) => setTimeout(resolve, REPEAT_DELAY));
      } else if (left.get(id) === draft) {
        left.delete(id);
        // Without a session the page is about to go.
        const isSignedOut = failureOf(error).status === 401;
        const message = `The draft of your report on case ${id} could not be saved.`;
        if (!isSignedOut) await dispatch(UIActions.Actions.ShowAlert(message));
      }
    }
  }
}

/** The server has said no, and would say it again. */
function isRefused(error: unknown): boolean {
  const { status } = failureOf(error);
  return error instanceof Refusal || (status >= 400 && status < 500 && status !== 409);
}

/**
 * For a request that brings a case: tells at its end whether the report has been edited here since the server read it.
 * Then the draft in the answer is the older one.
 */
export function watchDraft(context: Pick<Context, "currentState">): () => boolean {
  const before = openCase(context);
  return () => !isSameReport(before, openCase(context)) || Boolean(before?.get("hasUnsavedEdits"));
}
