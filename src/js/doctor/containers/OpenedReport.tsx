import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import { ReportPreviewModal } from "../../common/components/ReportPreviewModal";
import type { RepliedCase } from "../../common/reducers/messageList";
import type { UserState } from "../../common/reducers/user";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";

const { AddFurtherQuestion, HideReport, MarkReportAsRead } = MessageListActions.Actions;

type OpenedReportProps = {
  report: Persistent<RepliedCase>;
  me: MapOf<UserState>;
  busy: boolean;
  dispatch: Dispatch;
};

/** The case that the referrer has opened. It counts as read once it is seen, and so does each report that it gets. */
export function OpenedReport({ report, me, busy, dispatch }: OpenedReportProps): ReactElement {
  const call = useMemo(() => plain<RepliedCase>(report), [report]);
  return (
    <ReportPreviewModal
      key={call.responses?.length}
      call={call}
      dispatch={dispatch}
      onHide={() => dispatch(HideReport())}
      me={me}
      // What was written to a former report stays, also where the latest one takes no replies.
      replyable={call.replyable || Boolean(call.typedReply)}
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
