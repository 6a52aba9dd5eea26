/*
 * Keeps the page of calls fetched last, together with the period it belongs to. When another view
 * takes over, only the period is cleared; the rows and their count stay until the next fetch
 * overwrites them.
 */
import { List } from "immutable";
import type { CallListActions } from "../../doctor/actions/CallListActions";
import type { CaseListEntry } from "../records/cases/CaseRecord";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { giveWay, type Views } from "./giveWay";

export type CallListState = {
  calls: List<Persistent<CaseListEntry>>;
  /** Null while another view is shown. */
  period: string | null;
  count: number;
  offset: number;
  max: number;
};

export const INITIAL_CALL_LIST_STATE = mapOf<CallListState>({
  calls: List(),
  period: null,
  count: 0,
  offset: 0,
  max: 10,
});

/** The calls of one period. */
export const callList = createReducer(INITIAL_CALL_LIST_STATE)
  .reactTo<typeof CallListActions>({
    // Rows, period and paging come from one answer and are set in one step, so they always match.
    // No reaction here sets max, which stays at 10.
    FetchedCalls: (state, { calls, period, offset, count }) =>
      patch(state, { calls: persist(calls), period, offset, count }),
  })
  .reactTo<Views>(giveWay((state) => state.set("period", null), ["FetchedCalls"]))
  .build();
