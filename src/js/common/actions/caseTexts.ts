import type { Id } from "../records/UserRecord";
import type { HandlerContext } from "../utils/buildActions";
import { formEncode } from "../utils/formEncode";
import { failureOf, http } from "../utils/http";
import { mustSucceed, Refusal } from "../utils/mustSucceed";
import { saveBeforeLeaving } from "../utils/unsavedWork";
import { reportFailure } from "./attempt";
import { pastConflicts } from "./repeatOnConflict";
import { UIActions } from "./UIActions";

/** What a clinician has written on a case, as the request that saves or sends it. */
export type CaseText = { address: string; fields: { id: Id; [field: string]: unknown } };

/** `onSaved`: the server has it. */
export type UnsavedText = CaseText & { onSaved(): void };

export type TextAnswer = { success?: boolean; message?: string };

type Context = Pick<HandlerContext, "dispatch">;

const CONFLICT_DELAY = 1500;
const FAILURE_DELAY = 5000;

/** How often a save meets a busy server before those who wait for it go on. */
const MAX_TRIES = 4;

/** Browsers refuse more in a request that outlives its page. */
const CLOSING_LIMIT = 64 * 1024;

/** By case. */
const latest = new Map<string, object>();
const underway = new Map<string, { text: CaseText; ended: Promise<void> }>();
const submissions = new Set<string>();
/** The server did not take their latest text. */
const failed = new Set<string>();
/** Left the screen, and is tried again and again. */
const waiting = new Map<string, CaseText>();

/** From now on nothing older of the case is sent, or sent again: it would overwrite what is newer. */
export function claimText(id: Id): () => boolean {
  const own = {};
  latest.set(String(id), own);
  waiting.delete(String(id));
  return () => latest.get(String(id)) === own;
}

/** Before the case is read again: what the server has may be older. Fails when it can't be told of the newer text. */
export async function textsArrived(context: Context, id: Id): Promise<void> {
  const key = String(id);
  await underway.get(key)?.ended;
  const text = waiting.get(key);
  if (!text) return;
  const isLatest = claimText(id);
  // Until the server has it, it must not be forgotten should the page be left.
  waiting.set(key, text);
  try {
    await sendOnce(text, isLatest);
    if (isLatest()) waiting.delete(key);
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

/** For a save that others wait for. Tells whether the server has the text. */
export async function saveText(text: UnsavedText, isLatest = claimText(text.fields.id)): Promise<boolean> {
  let tries = 0;
  const isWanted = () => isLatest() && tries++ < MAX_TRIES;
  try {
    const answer = await pastConflicts(() => sendOnce(text, isLatest), CONFLICT_DELAY, isWanted);
    if (answer === undefined) return false;
  } catch (error) {
    reportFailure(error);
    return false;
  }
  text.onSaved();
  return true;
}

/** Requests of a case follow each other: the older one must not land last. */
export async function sendOnce(
  { address, fields }: CaseText,
  isLatest = claimText(fields.id),
): Promise<TextAnswer | undefined> {
  const key = String(fields.id);
  if (underway.has(key)) await underway.get(key)?.ended;
  if (!isLatest()) return undefined;
  failed.delete(key);
  const answer = http.post<TextAnswer>(address, fields);
  const end = (): void => {
    if (underway.get(key) === request) underway.delete(key);
  };
  const request = { text: { address, fields }, ended: answer.then(end, end) };
  underway.set(key, request);
  try {
    return mustSucceed(await answer);
  } catch (error) {
    failed.add(key);
    throw error;
  }
}

/** What is on its way to the referrer holds all that a draft could save. */
export async function whileSubmitting<Value>(id: Id | null | undefined, work: () => Promise<Value>): Promise<Value> {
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
        const message = `Your last changes to case ${text.fields.id} could not be saved.`;
        // Without a session the page is about to go.
        if (failureOf(error).status !== 401) dispatch(UIActions.Actions.ShowAlert(message));
        break;
      }
      const delay = failureOf(error).status === 409 ? CONFLICT_DELAY : FAILURE_DELAY;
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
  }
  if (isLatest()) waiting.delete(key);
}

/** Before the session ends, or the page: the open case's text, and those that wait behind the screen. */
export function saveTextsBeforeLeaving(context: Context, openText: () => UnsavedText | null): void {
  function save(isClosing: boolean): Promise<unknown> {
    const open = openText();
    if (!isClosing) {
      const behind = [...waiting.keys()].map((id) => textsArrived(context, id));
      return Promise.all([open && saveText(open), ...behind]);
    }
    const texts = [...(open ? [open] : []), ...waiting.values()];
    return Promise.all(texts.map(({ address, fields }) => http.post(address, fields, { keepalive: true })));
  }
  saveBeforeLeaving(save, () => waiting.size > 0 || submissions.size > 0 || needsPage(openText()));
}

/** A request that outlives the page would not do: it would be refused, or an older one that is late land after it. */
function needsPage(text: CaseText | null): boolean {
  if (!text) return false;
  const key = String(text.fields.id);
  const current = formEncode(text.fields);
  const sent = underway.get(key)?.text;
  return (
    failed.has(key) || current.length > CLOSING_LIMIT || (sent !== undefined && formEncode(sent.fields) !== current)
  );
}

/** The server has said no, and would say it again. */
function isRefused(error: unknown): boolean {
  const { status } = failureOf(error);
  return error instanceof Refusal || (status >= 400 && status < 500 && status !== 409);
}
