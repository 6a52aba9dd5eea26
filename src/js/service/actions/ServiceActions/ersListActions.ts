import type { FilteredErsList } from "../../reducers/service/ersLists";
import { ServiceActions } from ".";

const NAMES = {
  failed: { kind: "Failed", refetch: "RefetchFailedErsConsultation" },
  submitted: { kind: "Submitted", refetch: "RefetchSubmitedErsConsultation" },
  resolve: { kind: "Resolve", refetch: "RefetchResolveErsConsultation" },
} as const;

/** The filtered lists do the same, each under names of its own. */
export function actionsOf(list: FilteredErsList) {
  const { Actions } = ServiceActions;
  const { kind, refetch } = NAMES[list];
  return {
    fetch: Actions[`Fetch${kind}ErsConsultation` as const],
    fetched: Actions[`Fetched${kind}ErsConsultation` as const],
    /** Changes the filter and fetches nothing. */
    setFilter: Actions[`Update${kind}ErsParams` as const],
    /** Looks within what was found. */
    narrow: Actions[`Update${kind}ErsConsultation` as const],
    /** Looks anew, with everything ticked. */
    search: Actions[`Update${kind}ErsConsultationAndParams` as const],
    refetch: Actions[refetch],
    reset: Actions[`Refresh${kind}ErsConsultation` as const],
    tickAll: Actions[`Refresh${kind}ErsConsultationParams` as const],
  };
}
