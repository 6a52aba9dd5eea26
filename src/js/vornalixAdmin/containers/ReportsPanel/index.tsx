import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import type { ScheduledReportConfig } from "../../../common/records/ScheduledReportConfig";
import type { Id } from "../../../common/records/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import type { ReportsState } from "../../reducers/reports";

export type ReportsPanelProps = {
  reportsState: MapOf<ReportsState>;
  load: Load;
  /** The commissioning groups that the list can be narrowed to. */
  allCcgs: { value: Id; label: string }[];
  onCreateNewReport: () => void;
  onEdit: (report: Persistent<ScheduledReportConfig>) => void;
  onDelete: (id: Id) => void;
  onSendReport: (report: Persistent<ScheduledReportConfig>) => void;
  onShowEmails: (id: Id) => void;
  onShowRecord: (id: Id) => void;
  dispatch: Dispatch;
};

/** The list of scheduled reports, with its filters. */
export function ReportsPanel(_props: ReportsPanelProps): ReactElement | null {
  return null;
}
