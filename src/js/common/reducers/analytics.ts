import { Set as ImmutableSet, type List, type MapOf } from "immutable";
import type { ReportedPerson } from "../records/figures/AnalyticsResult";
import type { CaseStatisticsRow, StatusCasePage } from "../records/figures/CaseStatistics";
import type { CaseState, CaseType } from "../records/figures/ConsultationType";
import type { Id } from "../records/people/UserRecord";
import { mapOf, type Persistent } from "../utils/store/persistent";

export type AnalyticsTab = "statistics" | "cases" | "data" | "flow" | "referrer" | "audit";

/** "DD/MM/YYYY". */
export type ReportingPeriod = { start: string; end: string };

/** A day that nobody has chosen is null and follows the calendar. */
export type ChosenPeriod = MapOf<{ start: string | null; end: string | null }>;

export type AnalyticsFilter = {
  /** "true": nothing else; null: with them. */
  training: "true" | "false" | null;
  type: CaseState;
  caseType: CaseType;
};

export type AnalyticsParams = {
  selectedDoctors: ImmutableSet<Id>;
  roles: ImmutableSet<Id>;
  /** Of the table of cases. */
  offset: number;
  max: number;
  filter: MapOf<AnalyticsFilter>;
};

/** How a manager looks at the figures of an organisation, and what its server has answered last. */
export type AnalyticsState<Result, Referrals> = {
  /** As it is typed. */
  period: ChosenPeriod;
  /** The last one whose days were both whole: that is what figures are asked for. */
  wholePeriod: ChosenPeriod;
  analyticsTab: AnalyticsTab;
  analyticsParams: MapOf<AnalyticsParams>;
  analytics: Persistent<Result> | null;
  /** Whose cases can be reported, those who have left among them: also while figures can't be had. */
  reportedPeople: Persistent<(ReportedPerson & { isSpecialist?: boolean })[]> | null;
  statistics: List<Persistent<CaseStatisticsRow>> | null;
  /** The cases behind one of the counts, and their page. */
  cases: Persistent<StatusCasePage> | null;
  caseParams: MapOf<{ offset: number; max: number }>;
  referrerStatistics: Persistent<Referrals> | null;
};

const NOT_CHOSEN: ChosenPeriod = mapOf({ start: null, end: null });

export const INITIAL_ANALYTICS_STATE: AnalyticsState<never, never> = {
  period: NOT_CHOSEN,
  wholePeriod: NOT_CHOSEN,
  analyticsTab: "statistics",
  analyticsParams: mapOf<AnalyticsParams>({
    selectedDoctors: ImmutableSet(),
    roles: ImmutableSet(),
    offset: 0,
    max: 10,
    filter: mapOf<AnalyticsFilter>({ training: "false", type: "assigned", caseType: "CALLALL" }),
  }),
  analytics: null,
  reportedPeople: null,
  statistics: null,
  cases: null,
  caseParams: mapOf({ offset: 0, max: 10 }),
  referrerStatistics: null,
};
