/*
 * Looks up the action creators of one filtered list by its key, so that code which differs only in
 * the list can be written once. ersLists.ts builds its shared handlers on it, and the tests run
 * the same steps over the lists with it. The entries have the same keys, so a caller can
 * destructure what it needs without knowing which list it holds.
 */
import type { FilteredErsList } from "../../reducers/service/ersLists";
import { ServiceActions } from ".";

/**
 * The filtered lists do the same, each under names of its own: `setFilter` fetches nothing, `narrow` looks within what
 * was found, `search` looks anew with everything ticked.
 */
export function actionsOf(list: FilteredErsList) {
  // Read on each call, not while this module loads: ersLists.ts makes its handlers during loading
  // but comes here only once one of them runs, so `ServiceActions` has to be ready only by then.
  const { Actions } = ServiceActions;
  const actions = {
    failed: {
      fetch: Actions.FetchFailedErsConsultation,
      fetched: Actions.FetchedFailedErsConsultation,
      setFilter: Actions.UpdateFailedErsParams,
      narrow: Actions.UpdateFailedErsConsultation,
      search: Actions.UpdateFailedErsConsultationAndParams,
      refetch: Actions.RefetchFailedErsConsultation,
      reset: Actions.RefreshFailedErsConsultation,
      tickAll: Actions.RefreshFailedErsConsultationParams,
    },
    submitted: {
      fetch: Actions.FetchSubmittedErsConsultation,
      fetched: Actions.FetchedSubmittedErsConsultation,
      setFilter: Actions.UpdateSubmittedErsParams,
      narrow: Actions.UpdateSubmittedErsConsultation,
      search: Actions.UpdateSubmittedErsConsultationAndParams,
      refetch: Actions.RefetchSubmitedErsConsultation,
      reset: Actions.RefreshSubmittedErsConsultation,
      tickAll: Actions.RefreshSubmittedErsConsultationParams,
    },
    resolve: {
      fetch: Actions.FetchResolveErsConsultation,
      fetched: Actions.FetchedResolveErsConsultation,
      setFilter: Actions.UpdateResolveErsParams,
      narrow: Actions.UpdateResolveErsConsultation,
      search: Actions.UpdateResolveErsConsultationAndParams,
      refetch: Actions.RefetchResolveErsConsultation,
      reset: Actions.RefreshResolveErsConsultation,
      tickAll: Actions.RefreshResolveErsConsultationParams,
    },
  };
  return actions[list];
}
