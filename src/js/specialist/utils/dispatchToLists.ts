import type { DeferredAction, Dispatch } from "../../common/utils/buildActions";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";

/** For the actions of the case lists, which both clinicians' pages have. They are loaded when first needed. */
export async function dispatchToLists(
  dispatch: Dispatch,
  choose: (actions: typeof MessageListActions.Actions) => DeferredAction<unknown>,
): Promise<void> {
  const { MessageListActions } = await import("../../doctor/actions/MessageListActions");
  await dispatch(choose(MessageListActions.Actions));
}
