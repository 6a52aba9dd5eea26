import { UIActions } from "../../common/actions/UIActions";
import type { Id } from "../../common/records/people/UserRecord";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { claimWizard } from "./caseInWizard";

/**
 * Whether the referrer agrees to go on with a case. Behind the question another patient's call may take the screen:
 * whoever has agreed is told that nothing was sent. A case that has a number by then stays in the drafts.
 */
export async function agreedInTime(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  id: Id | null | undefined,
  ask: () => Promise<boolean | null>,
): Promise<boolean> {
  const isSameCase = claimWizard.join();
  if (!(await ask())) return false;
  if (isSameCase()) return true;
  const left = id
    ? `Case ${id} has not been sent: you can resume it from your drafts.`
    : "Your request has not been sent: please make it again.";
  await dispatch(UIActions.Actions.ShowAlert(`Another case has taken the screen. ${left}`));
  return false;
}
