import type { Id } from "../../common/records/people/UserRecord";
import { closeAddress } from "../../common/utils/pages/history";
import type { HandlerContext } from "../../common/utils/store/buildActions";

/**
 * For the practice's page, where a secretary has completed the draft. `isKept`: it is still theirs. Else the way back
 * leads past it: whoever comes by there would claim it again.
 */
export async function refreshDraftLists(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  { id, isKept }: { id: Id; isKept: boolean },
): Promise<void> {
  const [{ PracticeActions }, { draftAddress }] = await Promise.all([
    import("../../practice/actions/PracticeActions"),
    import("../../practice/utils/draftAddress"),
  ]);
  if (!isKept) closeAddress(draftAddress(id));
  await dispatch(PracticeActions.Actions.FetchPracticeDraftCases(0));
}
