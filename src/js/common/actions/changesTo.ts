import { failureOf, isLost } from "../utils/server/http";
import type { DeferredAction, HandlerContext } from "../utils/store/buildActions";
import { attempt, type FailureText } from "./attempt";

type Context = Pick<HandlerContext, "dispatch">;

const SESSION_ENDED = 401;

/** The same would be refused again. */
export function isRefusal(error: unknown): boolean {
  const { status } = failureOf(error);
  return status >= 400 && status < 500 && status !== SESSION_ENDED;
}

/** What the server refuses, somebody else may have changed before, and what got no answer may be done. */
const mayHaveChanged = (error: unknown): boolean => isRefusal(error) || isLost(error);

/** For what is changed in an organisation; `fetch` asks for its record anew. */
export function changesTo(fetch: () => DeferredAction<unknown>) {
  /** The page shows the record as it is by now, also after a failure by which it `isOutdated`. */
  async function attemptChange<Value>(
    context: Context,
    request: () => Promise<Value>,
    failure?: FailureText,
    isOutdated = mayHaveChanged,
  ): Promise<Value | undefined> {
    let hasChanged = false;
    const noteFailure = (error: unknown): never => {
      hasChanged = isOutdated(error);
      throw error;
    };
    const answer = await attempt(context, () => request().catch(noteFailure), failure);
    if (hasChanged) await context.dispatch(fetch());
    return answer;
  }

  /** Once the server has made a change, these actions follow, one after the other. Tells whether it has. */
  async function change(
    context: Context,
    request: () => Promise<unknown>,
    followUps: (DeferredAction<unknown> | null)[] = [fetch()],
    failure?: FailureText,
  ): Promise<boolean> {
    const answer = await attemptChange(context, request, failure);
    if (answer === undefined) return false;
    for (const action of followUps) await context.dispatch(action);
    return true;
  }

  return { attemptChange, change };
}
