import { reportFailure } from "../../common/actions/attempt";
import { pastConflicts } from "../../common/actions/repeatOnConflict";
import { UIActions } from "../../common/actions/UIActions";
import type { Id } from "../../common/records/UserRecord";
import type { HandlerContext } from "../../common/utils/buildActions";
import { failureOf, http } from "../../common/utils/http";
import { mustSucceed, Refusal } from "../../common/utils/mustSucceed";

/** What the specialist has written on a case, as the request that saves or sends it. */
export type CaseText = { address: string; fields: { id: Id; [field: string]: unknown } };

/** `onSaved`: the server has it. */
export type UnsavedText = CaseText & { onSaved(): void };

export type TextAnswer = { success?: boolean; message?: string };

type Context = Pick<HandlerContext, "dispatch">;

const CONFLICT_DELAY = 1500;
const FAILURE_DELAY = 5000;

/** By case. */
const latest = new Map<string, object>();
const underway = new Map<string, Promise<void>>();
const submissions = new Set<string>();
/** Left the screen, and is tried again and again. */
const waiting = new Map<string, CaseText>();

/** From now on nothing older of the case is sent, or sent again: it would overwrite what is newer. */
export function claimText(id: Id): () => boolean {
  const own = {};
  latest.set(String(id), own);
  return () => latest.get(String(id)) === own;
}

/** Before the case is read again: what the server has may be older. Fails when it can't be told of the newer text. */
export async function textsArrived(context: Context, id: Id): Promise<void> {
  const key = String(id);
  await underway.get(key);
  const text = waiting.get(key);
  if (!text) return;
  try {
    await sendOnce(text);
  } catch (error) {
    void keepSending(context, text);
    throw error;
  }
}

/** The server's answer, past its conflicts; nothing once the case has a newer text, or needs none. */
export function sendText(text: CaseText, onConflict?: () => void): Promise<TextAnswer | undefined> {
  const isLatest = claimText(text.fields.id);
  const request = async () => {
    try {
      return await sendOnce(text, isLatest);
    } catch (error) {
      if (failureOf(error).status === 409) onConflict?.();
      throw error;
    }
  };
  return pastConflicts(request, CONFLICT_DELAY, isLatest);
}

/** Requests of a case follow each other: the older one must not land last. */
export async function sendOnce(
  { address, fields }: CaseText,
  isLatest = claimText(fields.id),
): Promise<TextAnswer | undefined> {
  const key = String(fields.id);
  if (underway.has(key)) await underway.get(key);
  if (!isLatest()) return undefined;
  const answer = http.post<TextAnswer>(address, fields);
  const end = (): void => {
    if (underway.get(key) === ended) underway.delete(key);
  };
  const ended: Promise<void> = answer.then(end, end);
  underway.set(key, ended);
  return mustSucceed(await answer);
}

/** What is on its way to the referrer holds all that a draft could save. */
export async function whileSubmitting<Value>(id: Id, work: () => Promise<Value>): Promise<Value> {
  submissions.add(String(id));
  try {
    return await work();
  } finally {
    submissions.delete(String(id));
  }
}

export function isBeingSubmitted(id: Id): boolean {
  return submissions.has(String(id));
}

/** For a case that has left the screen before the server had its text. */
export async function keepSending({ dispatch }: Context, text: CaseText): Promise<void> {
  const key = String(text.fields.id);
  const isLatest = claimText(text.fields.id);
  waiting.set(key, text);
  while (isLatest()) {
    try {
      await sendOnce(text, isLatest);
      break;
    } catch (error) {
      reportFailure(error);
      if (isRefused(error) && isLatest()) {
        const message = `The draft of your report on case ${text.fields.id} could not be saved.`;
        // Without a session the page is about to go.
        if (failureOf(error).status !== 401) dispatch(UIActions.Actions.ShowAlert(message));
        break;
      }
      await new Promise((resolve) => setTimeout(resolve, FAILURE_DELAY));
    }
  }
  if (waiting.get(key) === text) waiting.delete(key);
}

/** The server has said no, and would say it again. */
function isRefused(error: unknown): boolean {
  const { status } = failureOf(error);
  return error instanceof Refusal || (status >= 400 && status < 500 && status !== 409);
}
