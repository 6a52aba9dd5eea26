/*
 * Counts how many cases each person at an organisation has under each status, and lists the cases
 * behind one such count. Both functions draw on countedCases and test with isListed, so that a
 * list matches its number. One fitting turn is enough: a case counts once for a person and status,
 * but can count for several people.
 */
import type {
  CaseStatisticsRow,
  StatusCasePage,
  StatusFilter,
} from "../../../src/js/common/records/figures/CaseStatistics";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import {
  type Chosen,
  type CountedCase,
  countedCases,
  endsIn,
  lastsBeyond,
  type Period,
  type Turn,
} from "../figures/countedCases";
import type { OrganisationKey } from "../people/organisations";
import type { State } from "../State";
import type { GpSystem } from "./Case";
import { latestFirst } from "./caseTable";

type Filter = (period: Period, turn: Turn, counted: CountedCase) => boolean;

/** What still waits for somebody is there however long ago it came. */
const FILTERS: Record<StatusFilter, Filter> = {
  outstanding: (period, turn) => !turn.completed && lastsBeyond(period, turn),
  completed: endsIn,
  emisReportApproval: awaitsReleaseTo("EMIS"),
  systemOneReportApproval: awaitsReleaseTo("SystmOne"),
};

/**
 * Own keys alone, as inherited names such as "toString" would pass a check with "in".
 */
export const isStatusFilter = (name: string): name is StatusFilter => Object.hasOwn(FILTERS, name);

function awaitsReleaseTo(system: GpSystem): Filter {
  // Starting from 0 lifts the period's lower limit, so a report that has long waited for release
  // still counts. The turn must have ended when the case itself did, which leaves out earlier
  // holders. Without a release to this system the comparison sees undefined, not false, and the
  // case is left out.
  return (period, turn, { consultation, completed }) =>
    endsIn({ ...period, from: 0 }, turn) &&
    turn.completed === completed &&
    consultation.exchange.releaseTo(system)?.isApproved === false;
}

/** Somebody's, or nobody's. */
const isListed = (period: Period, filter: StatusFilter, personId: Id | null) => (counted: CountedCase) =>
  counted.turns.some((turn) => (turn.person?.id ?? null) === personId && FILTERS[filter](period, turn, counted));

type StatusQuery = Pick<Chosen, "training"> & { period: Period };

/** How far everybody's cases are; at a service also those that nobody has claimed. */
export function countStatuses(
  state: State,
  organisation: OrganisationKey,
  { period, training }: StatusQuery,
): CaseStatisticsRow[] {
  const cases = countedCases(state, organisation, { training });
  // Null picks the turns that have no person.
  const countOf = (id: number | null) =>
    Object.fromEntries(
      Object.keys(FILTERS)
        .filter(isStatusFilter)
        .map((filter) => [filter, cases.filter(isListed(period, filter, id)).length]),
    );
  return [
    ...(organisation.kind === "service" ? [{ id: null, doctor: "", ...countOf(null) }] : []),
    ...state.memberships
      .everAt(organisation)
      .map(({ person: { id, fullname: doctor } }) => ({ id, doctor, ...countOf(id) })),
  ];
}

/** The cases behind one of the counts, the latest first. */
export function listStatus(
  state: State,
  organisation: OrganisationKey,
  { period, training }: StatusQuery,
  { filter, doctorId }: Pick<StatusCasePage, "filter" | "doctorId">,
): CountedCase[] {
  return countedCases(state, organisation, { training })
    .filter(isListed(period, filter, doctorId))
    .sort(latestFirst);
}
