import type { AnalyticsCasePage } from "../../../common/records/AnalyticsCases";
import type { OutcomeFlowResult, ServiceAnalyticsResult } from "../../../common/records/AnalyticsResult";
import type { CaseStatisticsRow, StatusCasePage } from "../../../common/records/CaseStatistics";
import type { ServiceReferrerStatistics } from "../../../common/records/ReferrerStatistics";
import type { Id } from "../../../common/records/UserRecord";
import type { AnalyticsFilter, AnalyticsTab, ReportingPeriod } from "../../../common/reducers/analytics";
import { SimpleAction } from "../../../common/utils/buildActions";

type CaseListQuery = Pick<StatusCasePage, "doctorId" | "filter"> & { offset?: number };

export type ServiceDatasetOrder = ReportingPeriod & { report: boolean; includesNhsNumber: boolean };

/** The service's figures. */
export const analyticsHandlers = {
  UpdateAnalyticsPeriod: SimpleAction<Partial<ReportingPeriod>>(),
  UpdateAnalyticsFilter: SimpleAction<Partial<AnalyticsFilter> & { offset?: number }>(),
  SelectAnalyticsDoctor: SimpleAction<Id[]>(),
  DeselectAnalyticsDoctor: SimpleAction<Id[]>(),
  SelectAnalyticsRole: SimpleAction<Id | null>(),
  DeselectAnalyticsRole: SimpleAction<Id | null | undefined>(),
  SelectAnalyticsTab: SimpleAction<AnalyticsTab>(),
  FetchServiceAnalyticsBasedOnTab: SimpleAction(),

  FetchServiceAnalytics: SimpleAction(),
  FetchedServiceAnalytics: SimpleAction<ServiceAnalyticsResult>(),
  FetchServiceStatistics: SimpleAction(),
  FetchedServiceStatistics: SimpleAction<CaseStatisticsRow[]>(),
  FetchServiceCases: SimpleAction<number | undefined>(),
  FetchedServiceCases: SimpleAction<AnalyticsCasePage>(),
  FetchServiceFlowStatistics: SimpleAction(),
  FetchedServiceFlowStatistics: SimpleAction<OutcomeFlowResult>(),
  FetchServiceReferrerStatistics: SimpleAction(),
  FetchedServiceReferrerStatistics: SimpleAction<ServiceReferrerStatistics>(),

  UpdateSpecialistCasesParams: SimpleAction<{ offset: number }>(),
  FetchSpecialistCases: SimpleAction<CaseListQuery>(),
  FetchedSpecialistCases: SimpleAction<StatusCasePage>(),
  CreateHospitalDepartmentCaseAnalyticsReport: SimpleAction<ServiceDatasetOrder>(),
};
