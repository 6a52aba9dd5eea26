import type { AnalyticsCasePage } from "../../../common/records/AnalyticsCases";
import type { PracticeAnalyticsResult } from "../../../common/records/AnalyticsResult";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { CaseStatisticsRow, StatusCasePage } from "../../../common/records/CaseStatistics";
import type { PracticeReferrerStatistics } from "../../../common/records/ReferrerStatistics";
import type { Id } from "../../../common/records/UserRecord";
import type { AnalyticsFilter, AnalyticsTab, ReportingPeriod } from "../../../common/reducers/analytics";
import { SimpleAction } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";

type Case = Persistent<CaseRecord>;
type CaseListQuery = Pick<StatusCasePage, "doctorId" | "filter"> & { offset?: number };

/** The practice's figures. */
export const analyticsHandlers = {
  UpdateAnalyticsPeriod: SimpleAction<Partial<ReportingPeriod>>(),
  UpdateAnalyticsFilter: SimpleAction<Pick<AnalyticsFilter, "training">>(),
  UpdateCaseAnalyticsFilter: SimpleAction<Partial<AnalyticsFilter> & { offset?: number }>(),
  SelectAnalyticsDoctor: SimpleAction<Id[]>(),
  DeselectAnalyticsDoctor: SimpleAction<Id[]>(),
  SelectAnalyticsRole: SimpleAction<Id | null>(),
  DeselectAnalyticsRole: SimpleAction<Id | null>(),
  SelectPracticeAnalyticsTab: SimpleAction<AnalyticsTab>(),
  FetchPracticeAnalyticsBasedOnTab: SimpleAction(),

  FetchPracticeAnalytics: SimpleAction(),
  FetchedPracticeAnalytics: SimpleAction<PracticeAnalyticsResult>(),
  FetchPracticeStatistics: SimpleAction(),
  FetchedPracticeStatistics: SimpleAction<CaseStatisticsRow[]>(),
  FetchPracticeCases: SimpleAction<number | undefined>(),
  FetchedPracticeCases: SimpleAction<AnalyticsCasePage>(),
  FetchPracticeReferrerStatistics: SimpleAction(),
  FetchedPracticeReferrerStatistics: SimpleAction<PracticeReferrerStatistics>(),

  UpdateDoctorCasesParams: SimpleAction<{ offset: number }>(),
  FetchDoctorCases: SimpleAction<CaseListQuery>(),
  FetchedDoctorCases: SimpleAction<StatusCasePage>(),
  ReleaseReportToEmis: SimpleAction<Case>(),
  ReleaseReportToSystemOne: SimpleAction<Case>(),
  CreatePracticeCaseAnalyticsReport: SimpleAction<{ report: boolean }>(),
};
