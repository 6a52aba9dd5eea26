import type { ReactElement } from "react";
import type { Dispatch } from "../../common/utils/buildActions";

/** Who changed what in the scheduled reports. */
export function ReportAudit(_props: { dispatch: Dispatch }): ReactElement | null {
  return null;
}
