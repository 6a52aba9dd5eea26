/*
 * Reacts to what a service's manager asks of the figures and to what the server answers. The
 * choices (period, role, people, page) live in `analyticsParams`, `period` and `wholePeriod`, the
 * answers in fields beside them. A changed choice mostly goes through `chosen`, which puts the
 * table back to its first page and drops the open list. The reactions work on the whole service
 * slice, so they can read `selected`, while `analysed` is called from the slice's own
 * FetchedService and returns just the fields to patch.
 */
import { is, type MapOf } from "immutable";
import type { AnalyticsCasePage } from "../../../common/records/figures/AnalyticsCases";
import type { OutcomeFlowResult, ServiceAnalyticsResult } from "../../../common/records/figures/AnalyticsResult";
import type { ServiceReferrerStatistics } from "../../../common/records/figures/ReferrerStatistics";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { type AnalyticsState, INITIAL_ANALYTICS_STATE, type ReportingPeriod } from "../../../common/reducers/analytics";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import { askedPeriod } from "../../../common/utils/times/reportingPeriod";
import type { ServiceActions } from "../../actions/ServiceActions";
import { isComparable } from "../../utils/isComparable";
import { peopleOf } from "../../utils/peopleOf";
import {
  analyticsReactions,
  chosen,
  countCases,
  idsIn,
  inRole,
  listCounted,
  NO_FIGURES,
  openTab,
} from "../analyticsReactions";
import type { ServiceState } from ".";

type FlowStatistics = {
  data: Persistent<OutcomeFlowResult> | null;
  /** The period can be compared with an earlier one that begins on the day given. */
  params: MapOf<{ canCompare: boolean; compareFrom: string | null }>;
};

export type ServiceAnalyticsState = AnalyticsState<ServiceAnalyticsResult, ServiceReferrerStatistics> & {
  /**
   * Null until a page has come, and again as soon as another service is shown.
   */
  serviceCases: Persistent<AnalyticsCasePage> | null;
  flowStatistics: MapOf<FlowStatistics>;
};

export const INITIAL_SERVICE_ANALYTICS_STATE: ServiceAnalyticsState = {
  ...INITIAL_ANALYTICS_STATE,
  serviceCases: null,
  flowStatistics: mapOf<FlowStatistics>({
    data: null,
    params: mapOf<{ canCompare: boolean; compareFrom: string | null }>({ canCompare: false, compareFrom: null }),
  }),
};

type Service = Persistent<ServiceRecord>;

/**
 * Without a service there is nobody, so a role's ids come out as an empty set.
 */
const specialistsOf = (service: Service | null) =>
  service ? peopleOf(service).filter((person) => person.get("isSpecialist")) : [];

/**
 * The service's record has come. Where it has roles, only the first one's specialists are chosen at first. Another
 * choice stands as long as the role that it was made from is there, with the same people.
 */
export function analysed(state: MapOf<ServiceState>, service: Service): Partial<ServiceAnalyticsState> {
  // `state` must still hold the former service here: were `selected` replaced first, no service
  // would ever count as another one and old figures would stay.
  const [former, params, people] = [state.get("selected"), state.get("analyticsParams"), specialistsOf(service)];
  // Also true for the first record, when there is no former one.
  const isAnother = former?.get("id") !== service.get("id");
  const role = params.get("roles").first();
  // No chosen role means everybody, which fits any service. A role that is chosen while the
  // service has no roles at all counts as gone.
  const hasRole = !role || service.get("roles")?.some((one) => one.get("id") === role);
  // Compares who could be chosen, not who is. With specialists 1 and 2 in the role and 2 unticked,
  // a record that again has 1 and 2 keeps 2 unticked; one with 1, 2 and 3 starts over with the
  // first role.
  const isKept = !isAnother && hasRole && is(idsIn(specialistsOf(former), role), idsIn(people, role));
  return {
    ...(!isKept && chosen(state, inRole(params, people, service.get("roles")?.first()?.get("id")))),
    ...(isAnother && {
      ...NO_FIGURES,
      serviceCases: null,
      flowStatistics: state.get("flowStatistics").set("data", null),
    }),
  };
}

/**
 * The flow statistics follow the whole period, so they are worked out after the shared reaction
 * has run.
 */
function changePeriod(state: MapOf<ServiceState>, change: Partial<ReportingPeriod>): MapOf<ServiceState> {
  const changed = analyticsReactions.UpdateAnalyticsPeriod(state, change);
  // A period that is not whole yet leaves `wholePeriod` as it was, and the comparison chosen for
  // it stands.
  if (changed.get("wholePeriod") === state.get("wholePeriod")) return changed;
  // Reads `changed`, since `state` still has the former period. The day to compare from belonged
  // to that one and is dropped.
  const params = { canCompare: isComparable(askedPeriod(changed)), compareFrom: null };
  return changed.update("flowStatistics", (flow) => flow.set("params", mapOf(params)));
}

/** How the service's manager looks at its figures. */
export const serviceAnalyticsReactions = {
  ...analyticsReactions,
  UpdateAnalyticsPeriod: changePeriod,
  UpdateStatisticsPeriod: changePeriod,
  // Replaces the roles by this one and ticks all its specialists; without a role, everybody is
  // ticked.
  SelectAnalyticsRole: (state, role) =>
    patch(state, chosen(state, inRole(state.get("analyticsParams"), specialistsOf(state.get("selected")), role))),
  SelectAnalyticsTab: openTab,

  FetchedServiceAnalytics(state, figures) {
    const analytics = figures && keepUnchanged(state.get("analytics"), persist(figures));
    // Without figures `analytics` is emptied, but the people reported last stay.
    return patch(state, { analytics, ...(analytics && { reportedPeople: analytics.get("specialists") }) });
  },
  FetchedServiceStatistics: countCases,
  UpdateSpecialistCasesParams: (state, page) => state.update("caseParams", (params) => patch(params, page)),
  FetchedSpecialistCases: listCounted,
  // Sets the offset directly: through `chosen` it would be put back to 0, and no later page could
  // be reached.
  FetchServiceCases: (state, offset) => state.update("analyticsParams", (params) => params.set("offset", offset)),
  FetchedServiceCases: (state, page) => state.set("serviceCases", page && persist(page)),
  UpdateFlowStatisticsParams: (state, change) =>
    state.update("flowStatistics", (flow) => flow.update("params", (params) => patch(params, change))),
  // The params are left alone, so an answer never undoes what was chosen while it was on its way.
  FetchedServiceFlowStatistics: (state, flows) =>
    state.update("flowStatistics", (flow) =>
      flow.set("data", flows && keepUnchanged(flow.get("data"), persist(flows))),
    ),
  FetchedServiceReferrerStatistics: (state, referrers) =>
    state.set("referrerStatistics", referrers && keepUnchanged(state.get("referrerStatistics"), persist(referrers))),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
