import { failureOf, isCancelled, isLost } from "../utils/server/http";
import { mustSucceed } from "../utils/server/mustSucceed";
import { isToldByThePage, notCompleted, reportFailure } from "./attempt";
import { Finding } from "./Finding";

/** A gateway has given up waiting, and the server may still be at work. */
const GATEWAY_TIMEOUT = 504;
const LOOKS_THEN = 3;
const PAUSE = 3000;

/**
 * What fails for whoever has asked for it may be done all the same: its answer was lost, or somebody else was quicker.
 * So the page looks before it speaks:
 *
 *     const done = await attempt(context, () => pastFailure(send, look), "There was an error ...");
 *
 * `look` asks the server how things stand by now. Then it
 *
 *     gives what stands for the answer    when it is done: the page goes on as after a success
 *     gives nothing                       when it is still to do: the failure is told as ever, and may be tried again
 *     throws a `Finding`                  when it can't be done any more: `attempt` tells its message, and nothing else
 *
 * Where somebody has typed something, only a record that has all of it counts as done. A written case or a reply goes by
 * `pastLostAnswer`, which knows its text as well.
 */
export async function pastFailure<Answer>(
  send: () => Promise<Answer>,
  look: (error: unknown) => Promise<Answer | undefined>,
): Promise<Answer> {
  try {
    return mustSucceed(await send());
  } catch (error) {
    if (isCancelled(error) || isToldByThePage(error)) throw error;
    const found = await lookFor(error, look).catch((reason: unknown) => {
      if (reason instanceof Finding) throw reason;
      reportFailure(reason);
      throw isLost(error) ? new Finding(UNCLEAR) : error;
    });
    if (found === undefined) throw error;
    reportFailure(error);
    return found;
  }
}

async function lookFor<Answer>(error: unknown, look: (error: unknown) => Promise<Answer | undefined>) {
  for (let left = failureOf(error).status === GATEWAY_TIMEOUT ? LOOKS_THEN : 1; ; left -= 1) {
    const found = await look(error);
    if (found !== undefined || left === 1) return found;
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
  }
}

/** A look for what a refusal leaves as it is: only a lost answer may hide that it was done. */
export function ifLost(isDone: () => Promise<boolean>): (error: unknown) => Promise<{ success: true } | undefined> {
  return async (error) => (isLost(error) && (await isDone()) ? { success: true } : undefined);
}

/** For what would be done twice. */
export const unclearOrNot = (error: unknown): string | undefined => (isLost(error) ? UNCLEAR : notCompleted(error));

const UNCLEAR =
  "No answer came: this may have been done, or not. Please look again once you are connected, before you repeat it.";
