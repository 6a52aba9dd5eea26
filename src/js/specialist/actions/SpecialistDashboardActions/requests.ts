/*
 * Builds the dashboard's requests out of its state and returns the answers without storing them.
 * Most functions take the dashboard as an argument, an immutable map, so a request and its answer
 * refer to one moment even when the user changes a filter meanwhile. Where filters are combined
 * with further fields, the later ones win, so the order of the spreads matters.
 */
import type { MapOf } from "immutable";
import type {
  DashboardData,
  DashboardService,
  HistoricalCasesAnswer,
  PracticeListEntry,
} from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { type DashboardState, shownWeek } from "../../reducers/dashboard/DashboardState";
import type { SpecialistState } from "../../store";

type Dashboard = MapOf<DashboardState>;

/** The searches and filters that the requests are made from. */
export const dashboardOf = ({ currentState }: Pick<HandlerContext, "currentState">): Dashboard =>
  currentState<SpecialistState>().get("dashboard");

/** Fields that are null go out as empty ones; an empty list does not go out at all. */
export const filterOf = (dashboard: Dashboard): RequestFields => ({
  ...dashboard.get("filter").toObject(),
  availabilityWeek: shownWeek(dashboard.get("filter")),
});

/**
 * toObject converts only the outer map, so the list of service ids inside has to be turned into an
 * array separately.
 */
export const sharedFilterOf = (dashboard: Dashboard): RequestFields => {
  const filter = dashboard.get("sharedFilter");
  return { ...filter.toObject(), filterServiceIds: filter.get("filterServiceIds").toArray() };
};

/** What comes back is marked with the choices that it was asked for under. */
export async function fetchDashboardData(dashboard: Dashboard, parts: RequestFields): Promise<DashboardData> {
  // The parts come last, so a caller can override a field of the filter for this one request.
  const fields = { ...filterOf(dashboard), ...parts };
  const answer = await http.get<DashboardData>("/api/specialist/dashboardData", fields);
  const { rota, completedCases, bookings } = answer;
  const filter = dashboard.get("filter");
  // Week, type and period are taken from the dashboard that was passed in, not from the current
  // state, so an answer that arrives after a switch still carries the choice it belongs to. A part
  // missing from the answer isn't added.
  return {
    ...answer,
    ...(rota && { rota: { ...rota, week: shownWeek(filter) } }),
    ...(bookings && { bookings: { ...bookings, type: filter.get("bookingType") } }),
    ...(completedCases && { completedCases: { ...completedCases, period: filter.get("completedCasesPeriod") } }),
  };
}

/**
 * Starts from a short list: unclaimedCasesShowAll is fixed to false, whatever the filters hold,
 * and max comes from the state.
 */
export const fetchDashboardSharedInboxData = (dashboard: Dashboard): Promise<DashboardData> =>
  http.get("/api/specialist/dashboardShareInbox", {
    ...filterOf(dashboard),
    ...sharedFilterOf(dashboard),
    unclaimedCasesShowAll: false,
    max: dashboard.get("unclaimedCases").get("max"),
  });

/**
 * The page is spread last, so its fields take precedence over both filters.
 */
export const fetchUnclaimedCasesData = (dashboard: Dashboard, page: RequestFields): Promise<DashboardData> =>
  http.get("/api/specialist/dashboardFetchMoreData", { ...filterOf(dashboard), ...sharedFilterOf(dashboard), ...page });

/**
 * Shares its address with the unclaimed cases and is told apart by fromType; the dashboard's
 * filters play no part.
 */
export const fetchIncompleteCasesData = (): Promise<DashboardData> =>
  http.get("/api/specialist/dashboardFetchMoreData", { fromType: "Incomplete" });

export const fetchDashboardReferrals = (dashboard: Dashboard): Promise<DashboardData> =>
  http.get("/api/specialist/dashboardReferrals", filterOf(dashboard));

type Service = { hospitalId: Id; serviceId: Id };
type ServiceAnswer = { department?: DashboardService };

/**
 * Sent with both service requests below, so a change here affects the two of them.
 */
const DETAILS = { ignoreMetadata: true, getTemplateKeys: true };

export const fetchService = ({ hospitalId, serviceId }: Service): Promise<ServiceAnswer> =>
  http.get(path`/api/admin/hospitals/${hospitalId}/departments/${serviceId}`, DETAILS);

export const fetchDashboardService = ({ hospitalId, serviceId }: Service): Promise<ServiceAnswer> =>
  http.get(path`/api/admin/hospitals/${hospitalId}/departments/${serviceId}/dashboard`, DETAILS);

export const fetchHistoricalCases = (search: RequestFields): Promise<HistoricalCasesAnswer> =>
  http.query("/api/specialist/historicalCases", search);

/**
 * A keyword of null is sent as an empty string.
 */
export const fetchPractices = (keyword: string | null): Promise<{ items: PracticeListEntry[] }> =>
  http.get("/specialist/listPractices", { keyword: keyword ?? "" });
