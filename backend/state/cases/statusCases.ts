import type {
  CaseStatisticsRow,
  StatusCasePage,
  StatusFilter,
} from "../../../src/js/common/records/figures/CaseStatistics";
import {
  type Chosen,
  type CountedCase,
  countedCases,
  isCompletedIn,
  isOpenAfter,
  type Period,
} from "../figures/countedCases";
import type { OrganisationKey } from "../people/organisations";
import type { State } from "../State";
import type { GpSystem } from "./Case";
import { latestFirst } from "./caseTable";

/** What still waits for somebody is there however long ago it came. */
const FILTERS: Record<StatusFilter, (period: Period, counted: CountedCase) => boolean> = {
  outstanding: (period, counted) => counted.isOpen && isOpenAfter(period, counted),
  completed: isCompletedIn,
  emisReportApproval: awaitsReleaseTo("EMIS"),
  systemOneReportApproval: awaitsReleaseTo("SystmOne"),
};

export const isStatusFilter = (name: string): name is StatusFilter => Object.hasOwn(FILTERS, name);

function awaitsReleaseTo(system: GpSystem) {
  return (period: Period, counted: CountedCase) =>
    isCompletedIn({ ...period, from: 0 }, counted) &&
    counted.consultation.exchange.releaseTo(system)?.isApproved === false;
}

export type StatusQuery = Pick<Chosen, "training"> & { period: Period };

/** How far everybody's cases are; at a service also those that nobody has claimed. */
export function countStatuses(
  state: State,
  organisation: OrganisationKey,
  { period, training }: StatusQuery,
): CaseStatisticsRow[] {
  const cases = countedCases(state, organisation, { training });
  const countOf = (id: number | null) => {
    const theirs = cases.filter(({ person }) => (person?.id ?? null) === id);
    const count = (isCounted: (typeof FILTERS)[StatusFilter]) =>
      theirs.filter((each) => isCounted(period, each)).length;
    return Object.fromEntries(Object.entries(FILTERS).map(([name, isCounted]) => [name, count(isCounted)]));
  };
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
    .filter((each) => (each.person?.id ?? null) === doctorId && FILTERS[filter](period, each))
    .sort(latestFirst);
}
