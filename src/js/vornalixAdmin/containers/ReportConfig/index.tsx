import type { ReactElement } from "react";
import type { ScheduledReportConfig } from "../../../common/records/ScheduledReportConfig";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";

type ReportConfigProps = {
  report: Persistent<ScheduledReportConfig>;
  dispatch: Dispatch;
  /** Chooses anew over whom the report goes. */
  onSelectOrganisation: () => void;
};

/** The form over one scheduled report. */
export function ReportConfig(_props: ReportConfigProps): ReactElement | null {
  return null;
}
