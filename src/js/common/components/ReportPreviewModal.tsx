import type { MapOf } from "immutable";
import { type ReactElement, type ReactNode, useEffect, useState } from "react";
import type { CaseReply } from "../../doctor/actions/MessageListActions/replies";
import type { CaseRecord } from "../records/cases/CaseRecord";
import type { UserState } from "../reducers/user";
import { later } from "../utils/pages/later";
import { isIOS, isSafari } from "../utils/screen/device";
import type { Dispatch } from "../utils/store/buildActions";
import { useUnsentReply } from "../utils/typing/useUnsentReply";
import { CaseHistory, ViewSwitch } from "./cases/CaseHistory";
import classes from "./cases/CaseHistory.module.css";
import { PlainModal } from "./PlainModal";
import { generateReportPages, isLooseQuestionnaire, ReportButtonBar, ReportPreview } from "./ReportPreview";
import { BarButton } from "./ReportPreview/BarButton";
import { useAnomaliesAlert } from "./ReportPreview/useAnomaliesAlert";

const ConsultationReplyForm = later(
  async () => (await import("../../doctor/components/cases/ConsultationReplyForm")).ConsultationReplyForm,
);

type ReportPreviewModalProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  onHide: () => void;
  /** The case stands before the reader's eyes. */
  onShown?: () => void;
  /** Who looks at the case. */
  me?: MapOf<UserState>;
  /** The history is shown with a form to answer the report, if there is somebody to take the answer. */
  replyable?: boolean;
  onReply?: (reply: CaseReply) => void;
  busy?: boolean;
  includeDraft?: boolean;
  chatOnly?: boolean;
  /** An administrator looks at the case in order to delete it. */
  fromDelete?: boolean;
  /** In the bar, beside the switch between report and history. */
  additionalButtons?: ReactNode;
  footer?: ReactNode;
  onQuestionnaireCreateCase?: () => void;
};

/** An answered case: its report, read page by page, or its history. */
export function ReportPreviewModal(props: ReportPreviewModalProps): ReactElement {
  return <AnsweredCase key={props.call.id} {...props} />;
}

function AnsweredCase(props: ReportPreviewModalProps): ReactElement {
  const { call, dispatch, onShown, me, replyable, onReply, busy, fromDelete, additionalButtons, footer } = props;
  const includeDraft = props.includeDraft || call.summaryQueued;
  const pages = generateReportPages(call, includeDraft);
  const hasReport = pages.length > 0 || isLooseQuestionnaire(call);
  const [chatOnly] = useState(props.chatOnly || call.isExternalHospital || !hasReport);
  const [showChat, setShowChat] = useState(chatOnly);
  const { close: onHide, isWritten, onWritten } = useUnsentReply(call.id, props.onHide);
  useAnomaliesAlert(call, dispatch);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each case that is opened
  useEffect(() => void onShown?.(), []);

  /** The reply that is on its way may come back refused. */
  function dismiss(): void {
    if (!busy || !isWritten) onHide();
  }
  const bar = { call, dispatch, includeDraft, fromDelete, onHide };
  const buttons = (
    <>
      {additionalButtons}
      <ViewSwitch
        showChat={showChat}
        chatOnly={chatOnly}
        replyable={replyable}
        onSwitch={() => setShowChat(chatOnly || !showChat)}
      />
      <BarButton icon="close" title="Close report dialog" onClick={onHide} />
    </>
  );
  return (
    <PlainModal title={`Report of case ${call.id}`} report={call} closeBtn={false} footer={footer} onHide={dismiss}>
      {showChat ? (
        <>
          <ReportButtonBar {...bar}>{buttons}</ReportButtonBar>
          <CaseHistory call={call} dispatch={dispatch} includeDraft={includeDraft} me={me} />
        </>
      ) : (
        <ReportPreview
          {...bar}
          pages={pages}
          showSwitchArrow
          onQuestionnaireCreateCase={props.onQuestionnaireCreateCase}
        >
          {buttons}
        </ReportPreview>
      )}
      {replyable && onReply && (
        // What was typed is still there after another look at the report.
        <div hidden={!showChat} className={classes.reply}>
          <ConsultationReplyForm
            call={call}
            busy={busy}
            dispatch={dispatch}
            onSubmit={onReply}
            onWritten={onWritten}
            onFocus={keepAboveKeyboard}
          />
        </div>
      )}
    </PlainModal>
  );
}

const KEYBOARD_DELAY = 300;

/** The keyboard of a phone slides over the end of the dialog, where the reply is typed. */
function keepAboveKeyboard(): void {
  if (!isIOS() || !isSafari()) return;
  const field = document.activeElement;
  setTimeout(() => field?.scrollIntoView({ block: "center" }), KEYBOARD_DELAY);
}
