import { buildActions, SimpleAction } from "../../common/utils/buildActions";
import type { Fields } from "../../common/utils/persistent";

export type ToggledRow = { shown: boolean; data: unknown };

type MessagePage = { messages: Fields[]; period: string; offset: number; count: number };

/** The referrer's case lists. */
export const MessageListActions = buildActions({
  FetchMessages: SimpleAction<{ period: string; offset: number }>(),
  FetchedMessages: SimpleAction<MessagePage>(),
  PromptingForCaseOutcomes: SimpleAction(),
  ToggledRow: SimpleAction<ToggledRow>(),
});
