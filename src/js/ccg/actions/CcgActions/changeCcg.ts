import { attempt, type FailureText } from "../../../common/actions/attempt";
import type { CcgRecord } from "../../../common/records/administration/CcgRecord";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { CcgActions } from ".";

/** For changes that the server answers with the group as it is by now. Tells whether it has made them. */
export async function changeCcg(
  context: Pick<HandlerContext, "dispatch">,
  request: () => Promise<CcgRecord>,
  failure?: FailureText,
): Promise<boolean> {
  const ccg = await attempt(context, request, failure);
  if (ccg) await context.dispatch(CcgActions.Actions.FetchedCcg(ccg));
  return Boolean(ccg);
}
