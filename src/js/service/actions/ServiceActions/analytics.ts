/*
 * Turns choices made on a service's analytics page into requests for its figures, and the answers
 * into actions for the store. Most handlers are built by shared helpers, which get the service's
 * address, its state and the action for each kind of answer. A choice of tab, period, filter or
 * people is tied to one fetch that reads the open tab from the state and dispatches the action
 * belonging to it. The flow statistics are asked for here directly, because they carry a
 * comparison date of their own. A dataset order goes through the same source as the figures.
 */
import { choicesOf } from "../../../common/actions/analytics/choices";
import { choiceOf, type FigureSource, figuresOf, showing } from "../../../common/actions/analytics/figures";
import { orderDataset } from "../../../common/actions/analytics/orderDataset";
import { loader } from "../../../common/actions/loader";
import type { AnalyticsCasePage } from "../../../common/records/figures/AnalyticsCases";
import type { OutcomeFlowResult, ServiceAnalyticsResult } from "../../../common/records/figures/AnalyticsResult";
import type { CaseStatisticsRow, StatusCasePage } from "../../../common/records/figures/CaseStatistics";
import type { ServiceReferrerStatistics } from "../../../common/records/figures/ReferrerStatistics";
import type { Id } from "../../../common/records/people/UserRecord";
import type { AnalyticsFilter, AnalyticsTab } from "../../../common/reducers/analytics";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { defaultCaseType } from "../../utils/defaultCaseType";
import { managedService, selectedService, serviceAddress, serviceState } from "../../utils/managedService";
import { ServiceActions } from ".";

type ServiceDatasetOrder = { report: boolean; includesNhsNumber: boolean };

/**
 * Shared by the figures, the flow statistics and the dataset order, so a change here reaches all
 * three. The address is missing as long as no service is managed.
 */
const source: FigureSource = {
  ownAddress(context) {
    const ids = managedService(context);
    return ids && serviceAddress(ids);
  },
  lookOf: serviceState,
  people: "specialists",
  idsField: "specialistIds",
};

const figures = figuresOf<ServiceAnalyticsResult, ServiceReferrerStatistics>(
  source,
  {
    // Service 31 gives /api/admin/statistics/departments/31. Without a managed service the last
    // segment is empty, not the word "undefined".
    address: (context) => path`/api/admin/statistics/departments/${managedService(context)?.serviceId ?? ""}`,
    narrowedBy: (filter) => filter,
  },
  {
    // ServiceActions.Actions is looked up when an answer arrives, not while this module loads: the
    // actions it holds belong to the handlers defined further down.
    analytics: (answer): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceAnalytics(answer),
    statistics: (answer): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceStatistics(answer),
    // Two lists of cases are kept apart: this one answers FetchSpecialistCases, the next one
    // FetchServiceCases.
    statusCases: (page): DeferredAction<unknown> => ServiceActions.Actions.FetchedSpecialistCases(page),
    analyticsCases: (page): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceCases(page),
    referrerStatistics: (answer): DeferredAction<unknown> =>
      ServiceActions.Actions.FetchedServiceReferrerStatistics(answer),
  },
);

const loadFlow = loader("flowStatistics");

/**
 * Choices made through this pair lead to the fetch for whichever tab is open.
 */
const { choosing, choosePeriod } = choicesOf(
  (): DeferredAction<unknown> => ServiceActions.Actions.FetchServiceAnalyticsBasedOnTab(),
  serviceState,
);

/**
 * Bound to the counts alone. With the flow tab open, choosePeriod above leads to the flow
 * statistics, while this one still leads to FetchServiceStatistics.
 */
const { choosePeriod: chooseCountedPeriod } = choicesOf(
  (): DeferredAction<unknown> => ServiceActions.Actions.FetchServiceStatistics(),
  serviceState,
);

/** The service's figures. */
export const analyticsHandlers = {
  UpdateAnalyticsPeriod: choosePeriod,
  /** The same days, for the counts of cases whichever tab is open. */
  UpdateStatisticsPeriod: chooseCountedPeriod,
  UpdateAnalyticsFilter: choosing<Partial<AnalyticsFilter> & { offset?: number }>(),
  SelectAnalyticsDoctor: choosing<Id[]>(),
  DeselectAnalyticsDoctor: choosing<Id[]>(),
  SelectAnalyticsRole: choosing<Id | null>(),
  DeselectAnalyticsRole: choosing<Id | null | undefined>(),

  /** With the cases that the service is asked by most. */
  async SelectAnalyticsTab(context: HandlerContext<AnalyticsTab>, tab: AnalyticsTab): Promise<void> {
    // Has to come first: the fetch that follows takes the tab from the state, not from an
    // argument.
    context.dispatchMe(tab);
    context.updateHistory(`/analytics/${tab}`);
    const caseType = defaultCaseType(selectedService(context));
    // No fetch is dispatched here, since a changed filter already leads to
    // FetchServiceAnalyticsBasedOnTab. Fetching here as well would ask twice.
    await context.dispatch(ServiceActions.Actions.UpdateAnalyticsFilter({ caseType }));
  },

  async FetchServiceAnalyticsBasedOnTab(context: HandlerContext<AnalyticsTab>): Promise<void> {
    const { FetchServiceAnalytics, FetchServiceAuditTrail, FetchServiceCases } = ServiceActions.Actions;
    const { FetchServiceFlowStatistics, FetchServiceReferrerStatistics, FetchServiceStatistics } =
      ServiceActions.Actions;
    const tab = serviceState(context).get("analyticsTab");
    // The Record type demands an entry for each tab, so a new tab does not compile until it has a
    // fetch. Mind the names: the cases tab shows counts, and the data tab lists the cases
    // themselves.
    const fetches: Record<AnalyticsTab, () => DeferredAction<unknown>> = {
      statistics: FetchServiceAnalytics,
      cases: FetchServiceStatistics,
      data: FetchServiceCases,
      flow: FetchServiceFlowStatistics,
      referrer: FetchServiceReferrerStatistics,
      // Wrapped because the trail needs an offset; the tab opens at its first page.
      audit: () => FetchServiceAuditTrail({ offset: 0 }),
    };
    context.dispatchMe(tab);
    await context.dispatch(fetches[tab]());
  },

  FetchServiceAnalytics: figures.analytics,
  FetchedServiceAnalytics: SimpleAction<ServiceAnalyticsResult | null>(),
  FetchServiceStatistics: figures.statistics,
  FetchedServiceStatistics: SimpleAction<CaseStatisticsRow[] | null>(),
  FetchServiceCases: figures.cases,
  FetchedServiceCases: SimpleAction<AnalyticsCasePage | null>(),
  FetchServiceReferrerStatistics: figures.referrers,
  FetchedServiceReferrerStatistics: SimpleAction<ServiceReferrerStatistics | null>(),

  async UpdateFlowStatisticsParams(
    context: HandlerContext<{ compareFrom: string | null }>,
    params: { compareFrom: string | null },
  ): Promise<void> {
    // Stored before the fetch, which takes no arguments and reads compareFrom back from the state.
    context.dispatchMe(params);
    await context.dispatch(ServiceActions.Actions.FetchServiceFlowStatistics());
  },
  async FetchServiceFlowStatistics(context: HandlerContext): Promise<void> {
    const choice = choiceOf(source, context);
    // Leaves before anything is dispatched, so without a choice no request goes out.
    if (!choice) return;
    const { own, days, training, people } = choice;
    const compareFrom = serviceState(context).get("flowStatistics").get("params").get("compareFrom");
    context.dispatchMe();
    await loadFlow(
      context,
      { own, ...days, training, ...people, compareFrom },
      {
        // The address is taken out of the fields here, so that it leads the path and is not sent
        // along with the days, people and compareFrom.
        request: ({ own, ...fields }) => http.query<OutcomeFlowResult>(`${own}/outcomes/statistics`, fields),
        ...showing(context, source, ServiceActions.Actions.FetchedServiceFlowStatistics),
      },
    );
  },
  FetchedServiceFlowStatistics: SimpleAction<OutcomeFlowResult | null>(),

  UpdateSpecialistCasesParams: SimpleAction<{ offset: number }>(),
  FetchSpecialistCases: figures.statusCases,
  FetchedSpecialistCases: SimpleAction<StatusCasePage>(),

  async CreateHospitalDepartmentCaseAnalyticsReport(
    context: HandlerContext<ServiceDatasetOrder>,
    order: ServiceDatasetOrder,
  ): Promise<void> {
    context.dispatchMe(order);
    await orderDataset(context, source, order);
  },
};
