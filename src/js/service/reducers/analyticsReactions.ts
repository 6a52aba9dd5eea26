import { Set as ImmutableSet, is, type List, type MapOf } from "immutable";
import type { CaseStatisticsRow, StatusCasePage } from "../../common/records/figures/CaseStatistics";
import type { Id } from "../../common/records/people/UserRecord";
import {
  type AnalyticsFilter,
  type AnalyticsParams,
  type AnalyticsState,
  type AnalyticsTab,
  INITIAL_ANALYTICS_STATE,
  type ReportingPeriod,
} from "../../common/reducers/analytics";
import type { Holding } from "../../common/utils/store/holding";
import { keepUnchanged } from "../../common/utils/store/keepUnchanged";
import { mapOf, patch, persist, plain } from "../../common/utils/store/persistent";
import { isWhole } from "../../common/utils/times/reportingPeriod";
import { FILTER_TYPE_LABELS } from "../containers/ServiceAnalytics/caseTypes";
import { holdsRole } from "../utils/holdsRole";

type ReportedRow = Holding<{ id: Id; roles?: List<Holding<{ id: Id }>> }>;

/** Those of a role, or all. */
export const idsIn = (people: Iterable<ReportedRow>, role: Id | null | undefined): ImmutableSet<Id> =>
  ImmutableSet(
    Array.from(people)
      .filter((person) => !role || holdsRole(person, role))
      .map((person) => person.get("id")),
  );

/** A role's people, or everybody, are chosen with it. */
export const inRole = (
  params: MapOf<AnalyticsParams>,
  people: Iterable<ReportedRow>,
  role: Id | null | undefined,
): MapOf<AnalyticsParams> =>
  patch(params, { roles: ImmutableSet(role ? [role] : []), selectedDoctors: idsIn(people, role) });

/** Who is new comes ticked as long as everybody is. */
export function withNewcomers(
  params: MapOf<AnalyticsParams>,
  former: Iterable<ReportedRow>,
  people: Iterable<ReportedRow>,
): MapOf<AnalyticsParams> {
  const role = params.get("roles").first();
  const chosen = params.get("selectedDoctors");
  return idsIn(former, role).isSubset(chosen)
    ? params.set("selectedDoctors", chosen.union(idsIn(people, role)))
    : params;
}

/** A choice that this type of case does not offer becomes the first one. */
const offeredType = ({ caseType, type }: Pick<AnalyticsFilter, "caseType" | "type">): AnalyticsFilter["type"] =>
  FILTER_TYPE_LABELS[caseType][type] ? type : "assigned";

type Look = Omit<AnalyticsState<unknown, unknown>, "analytics" | "referrerStatistics">;
type FilterChange = Partial<AnalyticsFilter> & { offset?: number };

/** For whichever slice has these fields. */
const reaction =
  <Args>(change: (state: Holding<Look>, args: Args) => Partial<Look>) =>
  <State extends Look>(state: MapOf<State>, args: Args): MapOf<State> =>
    state.merge(change(state, args)) as MapOf<State>;

/** The table's first page, and no list behind a count. */
const fromTheStart = (params: MapOf<AnalyticsParams>): Pick<Look, "analyticsParams" | "cases"> => ({
  analyticsParams: params.set("offset", 0),
  cases: null,
});

/** The same choice as before takes nothing away from what somebody reads. */
export const chosen = (state: Holding<Look>, params: MapOf<AnalyticsParams>): Partial<Look> =>
  is(params, state.get("analyticsParams")) ? {} : fromTheStart(params);

const choice = <Args>(change: (params: MapOf<AnalyticsParams>, args: Args) => Partial<AnalyticsParams>) =>
  reaction((state, args: Args) => {
    const params = state.get("analyticsParams");
    return chosen(state, patch(params, change(params, args)));
  });

export const narrowCases = choice((params, { offset: _offset, ...change }: FilterChange) => {
  const filter = patch(params.get("filter"), change);
  return { filter: filter.set("type", offeredType(plain<AnalyticsFilter>(filter))) };
});

export const countCases = reaction((state, rows: CaseStatisticsRow[] | null) => ({
  statistics: rows && keepUnchanged(state.get("statistics"), persist(rows)),
}));

export const listCounted = reaction((_state, page: StatusCasePage) => ({
  cases: persist(page),
  caseParams: mapOf({ offset: page.offset, max: page.max }),
}));

const { analytics, reportedPeople, statistics, cases, caseParams, referrerStatistics } = INITIAL_ANALYTICS_STATE;

/** What an organisation's server has answered must not stand under another one's name. */
export const NO_FIGURES = { analytics, reportedPeople, statistics, cases, caseParams, referrerStatistics };

export const openTab = reaction((state, analyticsTab: AnalyticsTab) => ({
  analyticsTab,
  ...fromTheStart(state.get("analyticsParams")),
}));

/** How managers look at figures, for the slices of their pages. */
export const analyticsReactions = {
  UpdateAnalyticsPeriod: reaction((state, change: Partial<ReportingPeriod>) => {
    const period = patch(state.get("period"), change);
    return { period, ...(isWhole(period) && { wholePeriod: period, ...fromTheStart(state.get("analyticsParams")) }) };
  }),
  UpdateAnalyticsFilter: narrowCases,
  SelectAnalyticsDoctor: choice((params, ids: Id[]) => ({
    selectedDoctors: params.get("selectedDoctors").union(ids),
  })),
  DeselectAnalyticsDoctor: choice((params, ids: Id[]) => ({
    selectedDoctors: params.get("selectedDoctors").subtract(ids),
  })),
  /** Whoever was chosen with it stays so. */
  DeselectAnalyticsRole: choice((params, role: Id | null | undefined) => ({
    roles: role ? params.get("roles").remove(role) : ImmutableSet<Id>(),
  })),
};
