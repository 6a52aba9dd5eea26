import { type ReactElement, useEffect } from "react";
import type { CaseRecord } from "../records/CaseRecord";
import type { Dispatch } from "../utils/buildActions";
import { Dialog } from "./Dialog";
import { generateReportPages, ReportButtonBar, ReportPreview } from "./ReportPreview";
import { BarButton } from "./ReportPreview/ReportButtonBar";
import classes from "./ReportPreviewModal.module.css";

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
  const pages = generateReportPages(call, includeDraft);
  const closeButton = <BarButton icon="close" title="Close report dialog" onClick={onHide} />;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each case that is opened
  useEffect(() => void onShown?.(), [call.id]);
  return (
    <Dialog title={`Report of case ${call.id}`} hideTitle top className={classes.report} onDismiss={onHide}>
      <ReportPreview
        // Another case is read from its first page.
        key={call.id}
        call={call}
        dispatch={dispatch}
        pages={pages}
        includeDraft={includeDraft}
        showSwitchArrow
        onQuestionnaireCreateCase={onQuestionnaireCreateCase}
      >
        {closeButton}
      </ReportPreview>
      {pages.length === 0 && !call.questionnaire && (
        <>
          <ReportButtonBar call={call} dispatch={dispatch}>
            {closeButton}
          </ReportButtonBar>
          <p className={classes.none}>This case has no report yet.</p>
        </>
      )}
    </Dialog>
  );
}
