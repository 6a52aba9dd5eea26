import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import { confirmed } from "../../common/actions/confirmed";
import { claimReport } from "../../common/actions/placeOnScreen";
import { UserActions } from "../../common/actions/UserActions";
import { ReportPreviewModal } from "../../common/components/ReportPreviewModal";
import { isSameId } from "../../common/reducers/caseRows";
import type { RepliedCase } from "../../common/reducers/messageList";
import type { UserState } from "../../common/reducers/user";
import { path } from "../../common/utils/server/path";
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

  /** At another practice its people would see the patient, and get the report. */
  async function createCase(): Promise<void> {
    const practice = me.get("practices")?.find((own) => isSameId(own.get("id"), call.practiceId));
    if (!practice || isSameId(practice.get("id"), me.get("currentPracticeId"))) {
      dispatch(HideReport());
      dispatch(LiveCallActions.Actions.EditQuestionConsultation(call.id));
      return;
    }
    const message = `This case belongs to ${practice.get("name")}. Would you like to switch to it?`;
    const isShown = claimReport.join();
    if (!(await confirmed({ dispatch }, { message })) || !isShown()) return;
    const view = path`/reports/${call.id}`;
    dispatch(UserActions.Actions.SelectPractice({ id: practice.get("id"), role: "working", view }));
  }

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
      onQuestionnaireCreateCase={createCase}
    />
  );
}
