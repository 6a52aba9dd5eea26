import { attempt, type FailureText } from "../../common/actions/attempt";
import type { DeferredAction, HandlerContext } from "../../common/utils/buildActions";
import { failureOf } from "../../common/utils/http";
import { ServiceActions } from "./ServiceActions";

const SESSION_ENDED = 401;

/** What the server refuses, somebody else may have changed before: the page shows the service as it is by now. */
export async function attemptChange<Value>(
  context: Pick<HandlerContext, "dispatch">,
  request: () => Promise<Value>,
  failure?: FailureText,
): Promise<Value | undefined> {
  let isRefused = false;
  const noteRefusal = (error: unknown): never => {
    const { status } = failureOf(error);
    isRefused = status >= 400 && status < 500 && status !== SESSION_ENDED;
    throw error;
  };
  const answer = await attempt(context, () => request().catch(noteRefusal), failure);
  if (isRefused) await context.dispatch(ServiceActions.Actions.FetchService());
  return answer;
}

/** Once the server has made a change, these actions follow, one after the other. */
export async function change(
  context: Pick<HandlerContext, "dispatch">,
  request: () => Promise<unknown>,
  followUps: (DeferredAction<unknown> | null)[],
  failure?: FailureText,
): Promise<void> {
  const answer = await attemptChange(context, request, failure);
  if (answer === undefined) return;
  for (const action of followUps) await context.dispatch(action);
}
