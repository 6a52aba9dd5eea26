/*
 * Sorts an organisation's cases into three lists by state, after narrowing them to one period and
 * one case type. Cases that were counted and calls that came before any writing go into the same
 * table.
 */
import type { CaseState, CaseType } from "../../../src/js/common/records/figures/ConsultationType";
import { callsBeforeWriting } from "../figures/callsBeforeWriting";
import {
  type Chosen,
  type CountedCase,
  countedCases,
  isOfType,
  isReceivedIn,
  type Period,
} from "../figures/countedCases";
import type { OrganisationKey } from "../people/organisations";
import type { State } from "../State";

export type TableQuery = Chosen & { period: Period; caseType: CaseType };

/** An organisation's cases by what became of them, the latest first. */
export function casesByState(
  state: State,
  organisation: OrganisationKey,
  { period, caseType, ...chosen }: TableQuery,
): Record<CaseState, CountedCase[]> {
  // The rest of the query goes to both sources; period and type are applied here to the merged
  // list.
  const cases = [...countedCases(state, organisation, chosen), ...callsBeforeWriting(state, organisation, chosen)]
    .filter((each) => isReceivedIn(period, each) && isOfType(caseType, each.type))
    .sort(latestFirst);
  const those = (wanted: CaseState) => cases.filter((each) => each.state === wanted);
  return { assigned: those("assigned"), unassigned: those("unassigned"), cancelled: those("cancelled") };
}

/**
 * Equal times fall back to the higher consultation id, so 1002 stands before 1001.
 */
export const latestFirst = (a: CountedCase, b: CountedCase) =>
  b.received - a.received || b.consultation.id - a.consultation.id;
