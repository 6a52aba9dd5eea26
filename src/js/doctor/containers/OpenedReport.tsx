import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import { ReportPreviewModal } from "../../common/components/ReportPreviewModal";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { UserState } from "../../common/reducers/user";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";

const { AddFurtherQuestion, HideReport, MarkReportAsRead } = MessageListActions.Actions;

type OpenedReportProps = {
  report: Persistent<CaseRecord>;
  me: MapOf<UserState>;
  busy: boolean;
  dispatch: Dispatch;
};

/** The case that the referrer has opened. It counts as read once it is seen. */
export function OpenedReport({ report, me, busy, dispatch }: OpenedReportProps): ReactElement {
  const call = useMemo(() => plain<CaseRecord>(report), [report]);
  return (
    <ReportPreviewModal
      call={call}
      dispatch={dispatch}
      onHide={() => dispatch(HideReport())}
      me={me}
      replyable={call.replyable}
      busy={busy}
      onReply={(reply) => dispatch(AddFurtherQuestion(reply))}
      onShown={() => dispatch(MarkReportAsRead(report))}
      onQuestionnaireCreateCase={() => {
        dispatch(HideReport());
        dispatch(LiveCallActions.Actions.EditQuestionConsultation(call.id));
      }}
    />
  );
}
