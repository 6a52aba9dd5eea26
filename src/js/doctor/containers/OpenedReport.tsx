import { type ReactElement, useMemo } from "react";
import { ReportPreviewModal } from "../../common/components/ReportPreviewModal";
import type { CaseRecord } from "../../common/records/CaseRecord";
import type { Dispatch } from "../../common/utils/buildActions";
import type { Persistent } from "../../common/utils/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";

const { HideReport, MarkReportAsRead } = MessageListActions.Actions;

/** The case that the referrer has opened. It counts as read once it is seen. */
export function OpenedReport({
  report,
  dispatch,
}: {
  report: Persistent<CaseRecord>;
  dispatch: Dispatch;
}): ReactElement {
  const call = useMemo(() => report.toJS() as CaseRecord, [report]);
  return (
    <ReportPreviewModal
      call={call}
      dispatch={dispatch}
      onHide={() => dispatch(HideReport())}
      onShown={() => dispatch(MarkReportAsRead(report))}
      onQuestionnaireCreateCase={() => {
        dispatch(HideReport());
        dispatch(LiveCallActions.Actions.EditQuestionConsultation(call.id));
      }}
    />
  );
}
