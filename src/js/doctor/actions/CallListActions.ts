import type { CaseListEntry } from "../../common/records/CaseRecord";
import { buildActions, SimpleAction } from "../../common/utils/buildActions";
import type { ToggledRow } from "./MessageListActions";

type CallPage = { calls: CaseListEntry[]; period: string; offset: number; count: number };

/** The referrer's list of calls. */
export const CallListActions = buildActions({
  FetchedCalls: SimpleAction<CallPage>(),
  ToggledRow: SimpleAction<ToggledRow>(),
});
