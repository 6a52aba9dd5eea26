import { buildActions, SimpleAction } from "../../common/utils/buildActions";
import type { Fields } from "../../common/utils/persistent";

type CallPage = { calls: Fields[]; period: string; offset: number; count: number };

/** The referrer's list of calls. */
export const CallListActions = buildActions({
  FetchedCalls: SimpleAction<CallPage>(),
});
