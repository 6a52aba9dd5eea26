import { type ReactElement, useEffect } from "react";
import type { CaseRecord } from "../records/CaseRecord";
import type { Dispatch } from "../utils/buildActions";
import { PlainModal } from "./PlainModal";
import { generateReportPages, ReportPreview } from "./ReportPreview";
import { BarButton } from "./ReportPreview/BarButton";

type ReportPreviewModalProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  onHide: () => void;
  /** The report stands before the reader's eyes. */
  onShown?: () => void;
  includeDraft?: boolean;
  onQuestionnaireCreateCase?: () => void;
};

/** An answered case, read page by page. */
export function ReportPreviewModal(props: ReportPreviewModalProps): ReactElement {
  const { call, dispatch, onHide, onShown, onQuestionnaireCreateCase } = props;
  const includeDraft = props.includeDraft || call.summaryQueued;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each case that is opened
  useEffect(() => void onShown?.(), [call.id]);
  return (
    <PlainModal title={`Report of case ${call.id}`} report closeBtn={false} onHide={onHide}>
      <ReportPreview
        // Another case is read from its first page.
        key={call.id}
        call={call}
        dispatch={dispatch}
        pages={generateReportPages(call, includeDraft)}
        includeDraft={includeDraft}
        showSwitchArrow
        onQuestionnaireCreateCase={onQuestionnaireCreateCase}
      >
        <BarButton icon="close" title="Close report dialog" onClick={onHide} />
      </ReportPreview>
    </PlainModal>
  );
}
