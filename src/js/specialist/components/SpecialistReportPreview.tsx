import type { ReactElement } from "react";
import { ReportCreateCasePreview } from "../../common/components/ReportCreateCasePreview";
import { generateReportPages, ReportPreview } from "../../common/components/ReportPreview";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";

type SpecialistReportPreviewProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  /** The request of a case without a report stands beside it already. */
  hideConversations?: boolean;
  /** With the report that is being written. */
  includeDraft?: boolean;
};

/** A case's reports, as its referrer reads them. */
export function SpecialistReportPreview(props: SpecialistReportPreviewProps): ReactElement | null {
  const { call, dispatch, hideConversations = false, includeDraft = false } = props;
  const pages = generateReportPages(call, includeDraft);
  if (pages.length > 0) {
    return <ReportPreview call={call} pages={pages} includeDraft={includeDraft} showSwitchArrow dispatch={dispatch} />;
  }
  return hideConversations ? null : <ReportCreateCasePreview call={call} dispatch={dispatch} />;
}
