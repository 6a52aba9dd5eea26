import type { Id } from "../records/people/UserRecord";
import type { RequestFields } from "../utils/server/formEncode";
import { failureOf, http, REFUSALS } from "../utils/server/http";
import { mustSucceed, Refusal } from "../utils/server/mustSucceed";
import { takeToThisTab } from "../utils/session/oneTab";
import type { HandlerContext } from "../utils/store/buildActions";
import { holdWork, type UnsavedWork, type WorkName } from "../utils/typing/unsavedWork";
import { reportFailure } from "./attempt";
import { pastConflicts } from "./repeatLater";
import { allTexts, requestOf, type TextState, textNamed } from "./TextState";
import { UIActions } from "./UIActions";
import { isTurnedAway } from "./UserActions/currentUser";
import { whileBusy } from "./whileBusy";

/**
 * What somebody has written, as the request that saves or sends it. `repeatable`: the server takes none that is older than
 * its own.
 */
export type WrittenText = { name: WorkName; address: string; fields: RequestFields; repeatable?: boolean };

/** On a case, which the request names by its id. */
export type CaseText = WrittenText & { fields: { id: Id } };

/** `onSaved`: the server has it. `onGone`: it keeps nothing more of it. */
export type UnsavedText = WrittenText & { loss?: string; onSaved(): void; onGone?(): void };

/** `call`: the case that the text is on. */
export type TextAnswer = { success?: boolean; message?: string; call?: { draft?: boolean } };

type Context = Pick<HandlerContext, "dispatch">;

const CONFLICT_DELAY = 1500;
const FAILURE_DELAY = 5000;

/** How often a save meets a busy server before those who wait for it go on. */
const MAX_TRIES = 4;

export function caseText(address: string, fields: RequestFields & { id: Id }): CaseText {
  return { name: `case ${fields.id}`, address, fields };
}

/** From now on nothing older of this name is sent, or sent again: it would overwrite what is newer. */
export function claimText(name: WorkName): () => boolean {
  return textNamed(name).claim();
}

/** Before it is read again: what the server has may be older. Fails when it can't be told of the newer text. */
export async function textArrived(name: WorkName): Promise<void> {
  const state = textNamed(name);
  await state.reopen();
  while (state.left) {
    const { text, context } = state.left;
    const isLatest = state.leave(state.left);
    try {
      await sendOnce(text, isLatest);
    } catch (error) {
      if (isLatest()) void keepSending(context, text);
      throw error;
    }
  }
}

/** Before it is read again, too: what is written in another tab is saved, and goes on here. */
export async function isFreeInOtherTabs(context: Context, name: WorkName): Promise<boolean> {
  const isFree = await whileBusy(context, () => takeToThisTab(name));
  if (!isFree) context.dispatch(UIActions.Actions.ShowAlert(unsavedElsewhere(name)));
  return isFree;
}

/**
 * The server's answer, past its conflicts; nothing once there is a newer text, or none is needed. `onConflict`: before it
 * is sent again.
 */
export function sendText(
  text: WrittenText,
  onConflict?: (isLatest: () => boolean) => unknown,
): Promise<TextAnswer | undefined> {
  const isLatest = claimText(text.name);
  const request = async () => {
    try {
      return await sendOnce(text, isLatest);
    } catch (error) {
      if (!isLatest()) return undefined;
      if (failureOf(error).status === 409) await onConflict?.(isLatest);
      throw error;
    }
  };
  return pastConflicts(request, CONFLICT_DELAY, isLatest);
}

/** For a save that others wait for. Tells whether the server has the text. */
export async function saveText(text: UnsavedText, isLatest = claimText(text.name)): Promise<boolean> {
  if (isClosed(text.name)) return false;
  let tries = 0;
  const isWanted = () => isLatest() && tries++ < MAX_TRIES;
  try {
    const answer = await pastConflicts(() => sendOnce(text, isLatest), CONFLICT_DELAY, isWanted);
    if (answer === undefined) return false;
  } catch (error) {
    reportFailure(error);
    if (isLatest() && hasGone(error)) text.onGone?.();
    return false;
  }
  text.onSaved();
  return true;
}

/**
 * It was sent, given back or deleted, or somebody else has it by now. Its writer hears so once, and can still copy what is
 * on the screen.
 */
export function closeText(context: Context, name: WorkName): void {
  if (!isClosed(name)) refuseText(context, name);
}

/** The same for whoever presses a button to send or save it, and waits for an answer each time. */
export function refuseText({ dispatch }: Context, name: WorkName): void {
  textNamed(name).close();
  dispatch(UIActions.Actions.ShowAlert(gone(name)));
}

/** Nothing of it is saved until it was read again. */
export function holdBack(name: WorkName): void {
  textNamed(name).close();
}

export function isClosed(name: WorkName): boolean {
  return textNamed(name).isClosed;
}

/** The server's answer, or its refusal; nothing once there is a newer text. */
export function sendOnce(text: WrittenText, isLatest = claimText(text.name)): Promise<TextAnswer | undefined> {
  return textNamed(text.name).save(text, save, isLatest);
}

async function save(text: WrittenText): Promise<TextAnswer> {
  try {
    const { address, fields, repeatable } = text;
    return mustBeKept(await http.post<TextAnswer>(address, fields, { tellsRefusal: true, repeatable }));
  } catch (error) {
    // A draft no more: it has arrived.
    if (hasGone(error) && textNamed(text.name).needlessSave === requestOf(text)) return { success: true };
    throw error;
  }
}

/**
 * It was sent, and nobody knows how that has ended, which its writer has been told. A save that is refused has nothing to
 * add, unless the text was changed since.
 */
export function notePerhapsArrived(draft: WrittenText): void {
  textNamed(draft.name).needlessSave = requestOf(draft);
}

/** A server that keeps nothing of a case which has gone may call that a success. */
export function mustBeKept<Answer extends TextAnswer>(answer: Answer): Answer {
  if (answer?.call?.draft === false) throw new Refusal(answer);
  return mustSucceed(answer);
}

/** What is on its way to its reader holds all that a draft could save. `draft`: that, should the page go before. */
export function whileSubmitting<Value>(
  name: WorkName,
  work: () => Promise<Value>,
  draft?: WrittenText | null,
): Promise<Value> {
  holdWork(textsBehind);
  return textNamed(name).submit(work, draft);
}

/** Until its case is given back. That waits for no save: while one hangs, the case would stay with somebody who has left. */
export function whileGivenUp<Value>(
  name: WorkName,
  request: Promise<Value>,
  draft: WrittenText | null,
): Promise<Value> {
  holdWork(textsBehind);
  return textNamed(name).holdFor(request, draft);
}

export function isBeingSubmitted(name: WorkName): boolean {
  return textNamed(name).submission !== undefined;
}

/** For what has left the screen before the server had its text. */
export async function keepSending(context: Context, text: WrittenText): Promise<void> {
  const { name } = text;
  if (isClosed(name)) return;
  const isLatest = textNamed(name).leave({ text, context });
  holdWork(textsBehind);
  while (isLatest()) {
    try {
      await sendOnce(text, isLatest);
      return;
    } catch (error) {
      reportFailure(error);
      // It waits for the next session, unless the page goes before.
      if (failureOf(error).status === 401) return;
      if (isRefused(error)) {
        if (isLatest()) giveUp(context, name);
        return;
      }
      const delay = failureOf(error).status === 409 ? CONFLICT_DELAY : FAILURE_DELAY;
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
  }
}

function giveUp({ dispatch }: Context, name: WorkName): void {
  claimText(name);
  dispatch(UIActions.Actions.ShowAlert(notSaved(name)));
}

/** Of a text that is on the screen: `holdWork(() => unsavedWorkIn(openText()))`. */
export function unsavedWorkIn(text: UnsavedText | null): UnsavedWork[] {
  if (!text) return [];
  const { name, loss = notSaved(name), onSaved: drop } = text;
  if (isClosed(name)) return [{ name, loss, drop }];
  return [{ name, loss, save: (isClosing) => (isClosing ? sendLast(text) : saveText(text)) }];
}

/** What has left the screen, or is being sent. */
function textsBehind(): UnsavedWork[] {
  return allTexts().flatMap((text) => [
    ...(text.left ? [leftWork(text.left.text)] : []),
    ...(text.submission ? [submittedWork(text)] : []),
  ]);
}

function submittedWork({ name, submission, unsent }: TextState): UnsavedWork {
  const save = (isClosing: boolean) =>
    isClosing && unsent ? sendLast(unsent) : Promise.resolve(submission).then(() => true);
  return { name, loss: stillSent(name), save };
}

function leftWork(text: WrittenText): UnsavedWork {
  const { name } = text;
  const save = (isClosing: boolean) => (isClosing ? sendLast(text) : textArrived(name).then(() => true));
  return { name, loss: notSaved(name), save };
}

const notSaved = (name: WorkName): string => `Your last changes to ${name} could not be saved.`;

const stillSent = (name: WorkName): string => `What you have written on ${name} is still being sent.`;

const unsavedElsewhere = (name: WorkName): string =>
  `Another tab has changes to ${name} that could not be saved yet. Please go on there, or try again.`;

const gone = (name: WorkName): string =>
  `What you write on ${name} is not saved any more: it was sent, given back, deleted or changed elsewhere, or somebody else has it now. Please copy what you still need.`;

async function sendLast({ address, fields }: WrittenText): Promise<boolean> {
  await http.post(address, fields, { keepalive: true });
  return true;
}

/** Answers that say nothing about the text: it may be taken a moment later, or in the next session. */
const NOT_JUDGED = [401, 408, 409, 429];

/**
 * The case that the text is on is no longer its writer's, or no longer open. Whoever has lost their place hears of that
 * instead, and may be given it back.
 */
export function hasGone(error: unknown): boolean {
  if (isTurnedAway()) return false;
  return error instanceof Refusal || REFUSALS.includes(failureOf(error).status);
}

/** The server has said no, and would say it again. */
export function isRefused(error: unknown): boolean {
  if (isTurnedAway()) return false;
  const { status } = failureOf(error);
  return error instanceof Refusal || (status >= 400 && status < 500 && !NOT_JUDGED.includes(status));
}
