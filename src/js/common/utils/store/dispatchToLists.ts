import type { MessageListActions } from "../../../doctor/actions/MessageListActions";
import type { DeferredAction } from "./buildActions";

/** For the actions of the case lists, which several pages have. They are loaded when first needed. */
export async function dispatchToLists(
  dispatch: (action: DeferredAction<unknown>) => unknown,
  choose: (actions: typeof MessageListActions.Actions) => DeferredAction<unknown>,
): Promise<void> {
  const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
  await dispatch(choose(MessageListActions.Actions));
}
