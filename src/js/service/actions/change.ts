import { attempt, type FailureText } from "../../common/actions/attempt";
import type { DeferredAction, HandlerContext } from "../../common/utils/buildActions";

/** Once the server has made a change, these actions follow, one after the other. */
export async function change(
  context: Pick<HandlerContext, "dispatch">,
  request: () => Promise<unknown>,
  followUps: (DeferredAction<unknown> | null)[],
  failure?: FailureText,
): Promise<void> {
  const answer = await attempt(context, request, failure);
  if (answer === undefined) return;
  for (const action of followUps) await context.dispatch(action);
}
