import type {
  ReportCcg,
  ReportConfigEmailStatus,
  ReportConfigRunRecord,
  ReportDataType,
  ReportDateType,
  ScheduledReportConfig,
} from "../../common/records/administration/ScheduledReportConfig";
import type { Id } from "../../common/records/people/UserRecord";
import { mapOf, type Persistent, persist } from "../../common/utils/store/persistent";

/** One that the server keeps. */
export type StoredReport = ScheduledReportConfig & { id: Id };

/** `count` is null until the server has told it. */
export type ReportConfigPage = { items: StoredReport[]; count: number | null; offset: number; max: number };

/** What the list of scheduled reports is asked for; an empty list restricts nothing. Days are as they are typed. */
export type ReportConfigQuery = {
  offset: number;
  max: number;
  reportType: ReportDataType[];
  dateType: ReportDateType[];
  /** Null for all. */
  includePatient: boolean | null;
  ccgIds: Id[];
  lastFrom?: string;
  lastTo?: string;
  nextFrom?: string;
  nextTo?: string;
};

export type ReportsState = {
  /** The list, or the form over one report. */
  page: "reports" | "config";
  /** The one in the form, as it is edited. */
  currentReport: Persistent<ScheduledReportConfig> | null;
  /** The same as it was when its edits began. */
  openedReport: Persistent<ScheduledReportConfig> | null;
  items: Persistent<StoredReport[]>;
  count: number | null;
  offset: number;
  max: number;
  params: Persistent<ReportConfigQuery>;
  /** What the latest search for commissioning groups has found. */
  ccgs: Persistent<ReportCcg[]>;
  /** The latest runs of one report, while they are shown. */
  records: Persistent<ReportConfigRunRecord[]> | null;
  /** Its recipients, while they are shown. */
  reportConfigEmails: Persistent<ReportConfigEmailStatus[]> | null;
};

const MAX = 7;

export const INITIAL_REPORTS = mapOf<ReportsState>({
  page: "reports",
  currentReport: null,
  openedReport: null,
  items: persist<StoredReport[]>([]),
  count: null,
  offset: 0,
  max: MAX,
  params: persist<ReportConfigQuery>({
    offset: 0,
    max: MAX,
    reportType: [],
    dateType: [],
    includePatient: null,
    ccgIds: [],
  }),
  ccgs: persist<ReportCcg[]>([]),
  records: null,
  reportConfigEmails: null,
});
