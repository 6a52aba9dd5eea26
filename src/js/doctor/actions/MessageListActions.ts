import { buildActions, SimpleAction } from "../../common/utils/buildActions";

export type ToggledRow = { shown: boolean; data: unknown };

/** The referrer's case lists. */
export const MessageListActions = buildActions({
  ToggledRow: SimpleAction<ToggledRow>(),
});
