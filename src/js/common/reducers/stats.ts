/*
 * Keeps the counters of three kinds of case and whether they are being refreshed. A fetch sets
 * that mark as it is told to, and the answer ends it; the booking mark changes on its own.
 */
import type { MapOf } from "immutable";
import type { StatsActions } from "../actions/StatsActions";
import type { CaseCounts } from "../records/cases/CaseCounters";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, patch, persist } from "../utils/store/persistent";

export type StatsState = {
  calls: MapOf<CaseCounts>;
  messages: MapOf<CaseCounts>;
  cpds: MapOf<CaseCounts>;
  /** A booking waits for the user's attention. */
  bookingInform: boolean;
  refreshing: boolean;
};

export const INITIAL_STATS_STATE = mapOf<StatsState>({
  calls: mapOf({}),
  messages: mapOf({}),
  cpds: mapOf({}),
  bookingInform: false,
  refreshing: false,
});

/** The counters beside the case lists. */
export const stats = createReducer(INITIAL_STATS_STATE)
  .reactTo<typeof StatsActions>({
    FetchStats: (state, { refreshing }) => patch(state, { refreshing }),
    // The spread is shallow: calls of { live: 1 } followed by { unread: 3 } leave only unread,
    // while a group that the answer lacks stays as it was.
    FetchedStats: (state, counters) => patch(state, { refreshing: false, ...persist(counters).toObject() }),
    EnableBookingInform: (state) => patch(state, { bookingInform: true }),
    DisableBookingInform: (state) => patch(state, { bookingInform: false }),
  })
  .build();
