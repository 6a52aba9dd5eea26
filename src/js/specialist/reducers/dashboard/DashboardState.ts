import { Map as ImmutableMap, List, type MapOf } from "immutable";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type {
  CaseCollection,
  DashboardData,
  DashboardHeadline,
  DashboardService,
  HistoricalCasesType,
  PracticeListEntry,
  SharedInboxSort,
} from "../../../common/records/cases/DashboardData";
import type { IntermediateTabAnswer } from "../../../common/records/cases/IntermediateCases";
import type { Id } from "../../../common/records/people/UserRecord";
import { mapOf, type Persistent, persist } from "../../../common/utils/store/persistent";
import { mondayOf, SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";

export type SharedFilter = { orderType: string; sortType: SharedInboxSort; filterServiceIds: List<Id> };

/** Every request for the dashboard's data takes it along. */
export type DashboardFilter = {
  completedCasesPeriod: string;
  /** A Monday, "DD/MM/YYYY"; null as long as nobody has chosen a week (`shownWeek`). */
  availabilityWeek: string | null;
  bookingType: "Upcoming" | "ThisMonth";
  availabilityCollapsed: boolean;
};

/** `keyword` is null as long as nothing was searched for. */
export type CaseSearch = { keyword: string | null; type: HistoricalCasesType; max: number; offset: number };

/** An option of a filter. */
export type Choice<Value = string> = { value: Value; label: string };

export type BookStatus = "booked" | "notBooked";

/** One tab of an intermediate service's dashboard: its search, and what that has found. */
export type IntermediateTabState = {
  offset: number;
  max: number;
  /** When the referrer sent the case. */
  from: string | null;
  to: string | null;
  bookStatuses: BookStatus[];
  /** Null for both. */
  isBooking: boolean | null;
  sortByUrgent: boolean;
  searchKey?: string | null;
  busy?: boolean;
  /** What is ticked; null for everything. */
  selectedPathwayIds?: string[] | null;
  selectedSpecialistIds?: Id[] | null;
  selectedOutcomeIds?: Id[] | null;
  pathwayAndTriageHubs?: Choice[];
  outcomes?: Choice<Id>[];
} & Partial<IntermediateTabAnswer>;

export type IntermediateTab = "inbox" | "myCases" | "completedCases";

export type IntermediateState = {
  loaded: boolean;
  activeKey: string;
} & Record<IntermediateTab, IntermediateTabState>;

export type DashboardState = {
  headline: Persistent<DashboardHeadline>;
  sharedFilter: MapOf<SharedFilter>;
  incompleteCases: Persistent<CaseCollection>;
  /** `max`: how many of them a refresh asks for; it grows with what the user has had shown. */
  unclaimedCases: MapOf<{ items: List<Persistent<CaseListEntry>>; count: number | null; max: number }>;
  unclaimedCasesShowAll: boolean;
  historicalCases: MapOf<{
    items: List<Persistent<CaseListEntry>> | null;
    count: number;
    filter: MapOf<CaseSearch>;
  }>;
  filter: MapOf<DashboardFilter>;
  completedCases: Persistent<NonNullable<DashboardData["completedCases"]>>;
  rota: Persistent<NonNullable<DashboardData["rota"]>>;
  /** The warning of services without a role may still be shown. */
  showSpecialistNoRole: boolean;
  showPracticeSearchModal: boolean;
  practiceSearchKeyword: string | null;
  practiceList: List<Persistent<PracticeListEntry>> | null;
  /** The practice that is about to be called. */
  selectedPractice: PracticeListEntry | null;
  selectedService?: Persistent<DashboardService>;
  intermediate: Persistent<IntermediateState>;
} & Pick<
  { [Key in keyof DashboardData]: Persistent<DashboardData[Key]> },
  | "bookings"
  | "recentlyClaimedCases"
  | "recentCompletedCases"
  | "canManageRoster"
  | "canClaimFirstOnCall"
  | "referralsPersonal"
  | "referralsAll"
>;

export const shownWeek = (filter: MapOf<DashboardFilter>): string =>
  filter.get("availabilityWeek") ?? mondayOf(ukTime()).format(SHOWN_DATE);

const INITIAL_TAB_STATE: IntermediateTabState = {
  offset: 0,
  max: 8,
  from: null,
  to: null,
  bookStatuses: ["booked", "notBooked"],
  isBooking: null,
  sortByUrgent: false,
};

export const INITIAL_DASHBOARD_STATE = mapOf<DashboardState>({
  headline: mapOf<DashboardHeadline>({}) as Persistent<DashboardHeadline>,
  sharedFilter: mapOf<SharedFilter>({ orderType: "asc", sortType: "dateCreated", filterServiceIds: List() }),
  incompleteCases: mapOf({ items: List(), count: null }),
  unclaimedCases: mapOf({ items: List(), count: null, max: 5 }),
  unclaimedCasesShowAll: false,
  historicalCases: mapOf({
    count: 0,
    items: null,
    filter: mapOf<CaseSearch>({ keyword: null, type: "MyCaseOnly", max: 5, offset: 0 }),
  }),
  filter: mapOf<DashboardFilter>({
    completedCasesPeriod: "ThisMonth",
    availabilityWeek: null,
    bookingType: "Upcoming",
    availabilityCollapsed: true,
  }),
  completedCases: mapOf({ timePeriods: List([""]), counts: List([0]) }),
  rota: mapOf({ dates: ImmutableMap() }),
  showSpecialistNoRole: true,
  showPracticeSearchModal: false,
  practiceSearchKeyword: null,
  practiceList: null,
  selectedPractice: null,
  intermediate: persist<IntermediateState>({
    loaded: false,
    activeKey: "inbox",
    inbox: INITIAL_TAB_STATE,
    myCases: INITIAL_TAB_STATE,
    completedCases: INITIAL_TAB_STATE,
  }),
});
