import type {
  ReportCcg,
  ReportConfigEmailStatus,
  ReportConfigRunRecord,
  ScheduledReportConfig,
} from "../../../common/records/ScheduledReportConfig";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import type { ReportConfigPage, ReportsState } from "../../reducers/reports";
import { VornalixAdminActions } from ".";

/** Reports that the server makes and sends by itself. */
export const reportConfigHandlers = {
  FetchedReportConfigs: SimpleAction<Partial<ReportConfigPage>>(),
  FetchedCcgs: SimpleAction<{ ccgs: ReportCcg[] }>(),

  FetchedReportConfigRecord: SimpleAction<{ records?: ReportConfigRunRecord[] }>(),
  CloseReportConfigRecordModal: SimpleAction(),
  FetchedReportConfigEmails: SimpleAction<{ reportConfigEmails?: ReportConfigEmailStatus[] }>(),
  CloseReportConfigEmailModal: SimpleAction(),

  ChangeReportsPage: SimpleAction<{ page: ReportsState["page"]; currentReport: ScheduledReportConfig | null }>(),
  UpdateReportConfigFields: SimpleAction<Partial<ScheduledReportConfig>>(),

  /** Opens the form on a stored report, or on a new one. */
  async ToReportConfigPage(
    { dispatch, dispatchMe }: HandlerContext,
    { currentReport = {} }: { currentReport?: ScheduledReportConfig } = {},
  ): Promise<void> {
    dispatchMe();
    await dispatch(VornalixAdminActions.Actions.ChangeReportsPage({ page: "config", currentReport }));
  },

  async ToReportsPage({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    dispatchMe();
    await dispatch(VornalixAdminActions.Actions.ChangeReportsPage({ page: "reports", currentReport: null }));
  },
};
