/*
 * Adds mail and download buttons to the bar of a case, depending on the state of its report.
 * Mailing is handed to emailReport, whereas a download first asks for confirmation, then requests
 * a link and offers the file. Buttons passed as children come after these two.
 */
import type { ReactElement } from "react";
import { confirmed } from "../../actions/confirmed";
import { ifRefused } from "../../actions/lostAnswers";
import { UIActions } from "../../actions/UIActions";
import type { Id } from "../../records/people/UserRecord";
import { offerDownload } from "../../utils/files/offerDownload";
import { isApp } from "../../utils/screen/device";
import type { DownloadLink } from "../../utils/server/awaitToken";
import { formEncode } from "../../utils/server/formEncode";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { Dispatch } from "../../utils/store/buildActions";
import { html } from "../../utils/texts/markup";
import { BarButton } from "./BarButton";
import { CaseBar, type CaseBarProps } from "./CaseBar";
import { emailReport } from "./emailReport";
import { generateReportPages } from "./generateReportPages";

export type ReportButtonBarProps = CaseBarProps & { includeDraft?: boolean };

/** What can be done with a case's report as a whole. */
export function ReportButtonBar({ includeDraft, children, ...bar }: ReportButtonBarProps): ReactElement {
  const { call, dispatch, fromDelete } = bar;
  const { id, masked, archived, summary, draftSummary, isExternalHospital } = call;
  // Answers sent back by a patient count as a report of their own as long as the case has no
  // department, even if there is no summary.
  const isAnsweredByPatient = call.questionnaire?.status === "Completed" && !call.departmentId;
  const hasReport = summary || (includeDraft && draftSummary) || isAnsweredByPatient;
  const isOffered = !masked && !fromDelete;
  // By mail goes the latest report that was sent, and none that is still to come.
  const isSent = summary && !generateReportPages(call, includeDraft).some(({ isDraft }) => isDraft);
  return (
    <CaseBar {...bar}>
      {isOffered && isSent && !archived && (
        <BarButton
          icon="mail_outline"
          title="E-mail case report to a NHS mailbox."
          onClick={() => emailReport(dispatch, { id })}
        />
      )}
      {isOffered && hasReport && !isApp() && !isExternalHospital && (
        <BarButton
          icon="cloud_download"
          title="Download case report and attachments as a zip file"
          onClick={() => downloadReport(dispatch, id, includeDraft)}
        />
      )}
      {children}
    </CaseBar>
  );
}

const IDENTIFIABLE = html`<b>This document contains patient identifiable data.</b><br><br>Select yes to confirm you will handle the document in accordance with your organisation's information governance policies and procedures. `;

const notDownloaded = ifRefused("You do not have permission to download the report.");

async function downloadReport(dispatch: Dispatch, id: Id, includeDraft = false): Promise<void> {
  // Declining ends here, before any request is made to the server.
  if (!(await confirmed({ dispatch }, { message: IDENTIFIABLE, cancelLabel: "Cancel" }))) return;
  try {
    await offerDownload({
      texts: {
        preparing: "Preparing report...",
        checking: "Checking files for virus...",
        infected: "One of the files attached to the report contains a computer virus. It has already been quarantined.",
        ready: `to download the report zip archive. (Case ${id})`,
      },
      request: () => http.get<DownloadLink>(path`/consultation/reportZipLink/${id}`),
      // The link request above carries only the case id, and the wish for drafts travels in this
      // address. Spreading false adds nothing, so without drafts the parameter is absent instead
      // of being sent as "false".
      addressOf: (p) => `/consultation/reportZipDownload?${formEncode({ p, ...(includeDraft && { includeDraft }) })}`,
    });
  } catch (error) {
    // A failure while the link is fetched or the download is offered ends up here and becomes an
    // alert. The click handler does not wait for the promise, so an error let through would go
    // unhandled.
    dispatch(UIActions.Actions.ShowAlert(notDownloaded(error)));
  }
}
