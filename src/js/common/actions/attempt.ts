import type { AlertOptions } from "../records/dialogs";
import { failureOf, isCancelled } from "../utils/server/http";
import { mustSucceed, Refusal } from "../utils/server/mustSucceed";
import type { Message } from "../utils/texts/markup";
import { Finding } from "./Finding";
import { UIActions } from "./UIActions";
import { type Waiter, whileBusy } from "./whileBusy";

type Alert = Message | AlertOptions;

/** What the user hears, unless the page has told it already. A function sees the error and has the last word. */
export type FailureText = Alert | ((error: unknown) => Alert | undefined);

export const NOT_COMPLETED = "Unable to complete your request, please try again";

/** The page's own handlers tell these, whichever request meets them. */
const TOLD_BY_THE_PAGE = [401, 403, 415];

/**
 * The frame of a handler that ends the matter itself: the busy overlay, the work, and a word to the user when it fails
 * or the server's answer refuses it. What comes back is the work's result; nothing when it was not done.
 */
export async function attempt<Value>(
  context: Waiter,
  work: () => Promise<Value>,
  text: FailureText = notCompleted,
): Promise<Value | undefined> {
  try {
    return mustSucceed(await whileBusy(context, work));
  } catch (error) {
    if (isCancelled(error)) return undefined;
    reportFailure(error);
    const alert = wordOn(error, text);
    if (alert) await context.dispatch(UIActions.Actions.ShowAlert(alert));
    return undefined;
  }
}

export function wordOn(error: unknown, text: FailureText): Alert | undefined {
  if (error instanceof Finding) return error.message;
  if (typeof text === "function") return text(error);
  return isToldByThePage(error) ? undefined : text;
}

/** The same for what the page only fetches: when it fails, the screen stays as it was. */
export function quietly<Value>(context: Waiter, work: () => Promise<Value>): Promise<Value | undefined> {
  return attempt(context, work, () => undefined);
}

/** For an action that has no words of its own, or none for this error. */
export function notCompleted(error: unknown): string | undefined {
  return isToldByThePage(error) ? undefined : NOT_COMPLETED;
}

/** For what the server refuses with a conflict, a name in use for example. */
export function onConflict(text: Alert): FailureText {
  return (error) => (failureOf(error).status === 409 ? text : notCompleted(error));
}

/** The server's own reason for a refusal, where it gives one. */
export function reasonOf(error: unknown): string | undefined {
  return (error instanceof Refusal && error.answer.message) || notCompleted(error);
}

/** The same, also where the server says by its status that something is wrong with what was sent. */
export function faultOf(error: unknown): string | undefined {
  return objectionOf(error) || reasonOf(error);
}

/** Only what the server itself says is wrong with what was sent. */
export function objectionOf(error: unknown): string | undefined {
  const { status, answer } = failureOf(error);
  const { message } = (answer ?? {}) as { message?: string };
  return [400, 404].includes(status) ? message : undefined;
}

/** The same, or the reason for a refusal, or else these words. */
export function objectionOr(text: FailureText): FailureText {
  return (error) => objectionOf(error) || (error instanceof Refusal && error.answer.message) || wordOn(error, text);
}

/** Never the error as a whole: it holds the request, and with it codes and passwords. */
export function reportFailure(error: unknown): void {
  console.error(error instanceof Error ? error.stack : error);
}

export function isToldByThePage(error: unknown): boolean {
  return TOLD_BY_THE_PAGE.includes(failureOf(error).status);
}
