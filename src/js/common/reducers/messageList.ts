import type { MapOf } from "immutable";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import { createReducer } from "../utils/createReducer";
import { mapOf, patch } from "../utils/persistent";

/** What the last request for a case list asked for; the counters are asked for likewise. */
export type CaseFilter = {
  training?: boolean;
  /** The cases of the whole service or practice rather than the user's own. */
  global?: boolean;
  type?: string;
  period?: string;
  offset?: number;
};

export type MessageListState = { caseFilter: MapOf<CaseFilter> };

export const INITIAL_MESSAGE_LIST_STATE = mapOf<MessageListState>({
  caseFilter: mapOf({ training: true, global: false }),
});

/** The case list of one period. */
export const messageList = createReducer(INITIAL_MESSAGE_LIST_STATE)
  .reactTo<typeof MessageListActions>({
    FetchMessages: (state, request) => state.update("caseFilter", (filter) => patch(filter, request)),
  })
  .build();
