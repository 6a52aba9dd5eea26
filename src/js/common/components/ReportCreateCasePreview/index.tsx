/*
 * Shows a case without an answer as a paged sheet: generateReportPages picks the pages, and the
 * function inside the sheet draws each as either the attachments or the request. The bar takes all
 * the props, so buttons passed as children end up there.
 */
import type { ReactElement } from "react";
import { CaseBar, type CaseBarProps } from "../ReportPreview/CaseBar";
import { PagedSheet } from "../ReportPreview/PagedSheet";
import { DEvedudeRecord, FilesPage } from "../ReportPreview/RequestPages";
import { generateReportPages } from "./generateReportPages";

export { CaseBar as ReportButtonBar } from "../ReportPreview/CaseBar";

/** A case that nobody has answered yet, in the form of its later report. */
export function ReportCreateCasePreview(props: CaseBarProps): ReactElement {
  const { call, dispatch } = props;
  return (
    <PagedSheet call={call} pages={generateReportPages(call)} bar={<CaseBar {...props} />} showSwitchArrow>
      {(page) =>
        page === "files" ? <FilesPage call={call} pages={[]} /> : <DEvedudeRecord call={call} dispatch={dispatch} />
      }
    </PagedSheet>
  );
}
