import { Button } from "antd";
import { type ReactElement, type ReactNode, useEffect } from "react";
import { confirmed } from "../../actions/confirmed";
import { prompted } from "../../actions/prompted";
import { UIActions } from "../../actions/UIActions";
import { UserActions } from "../../actions/UserActions";
import type { CaseRecord } from "../../records/CaseRecord";
import type { Id } from "../../records/UserRecord";
import type { DownloadLink } from "../../utils/awaitToken";
import type { Dispatch } from "../../utils/buildActions";
import { isApp } from "../../utils/device";
import { formEncode } from "../../utils/formEncode";
import { http } from "../../utils/http";
import { html } from "../../utils/markup";
import { offerDownload } from "../../utils/offerDownload";
import { path } from "../../utils/path";
import { validEmail } from "../../utils/validate";
import { MaterialIcon } from "../MaterialIcon";
import classes from "./ReportPreview.module.css";

type ReportButtonBarProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  includeDraft?: boolean;
  children?: ReactNode;
};

const ANOMALIES =
  "There are data anomalies on the record which could constitute a clinical risk. The anomalies might apply to either the clinical or the demographic.";

/** What can be done with a case's report as a whole. */
export function ReportButtonBar({ call, dispatch, includeDraft, children }: ReportButtonBarProps): ReactElement {
  const { id, masked, summary, draftSummary, isExternalHospital } = call;
  const isInvalidated = call.patient?.type === "Invalidated";
  useEffect(() => {
    if (isInvalidated) dispatch(UIActions.Actions.ShowAlert(ANOMALIES));
  }, [isInvalidated, dispatch]);

  const isAnsweredByPatient = call.questionnaire?.status === "Completed" && !call.departmentId;
  const hasReport = summary || (includeDraft && draftSummary) || isAnsweredByPatient;
  return (
    <div className={classes.bar}>
      <span className={classes.caseLabel}>Case {id}</span>
      {!masked && summary && (
        <BarButton
          icon="mail_outline"
          title="E-mail case report to a NHS mailbox."
          onClick={() => emailReport(dispatch, id)}
        />
      )}
      {!masked && hasReport && !isApp() && !isExternalHospital && (
        <BarButton
          icon="cloud_download"
          title="Download case report and attachments as a zip file"
          onClick={() => downloadReport(dispatch, id, includeDraft)}
        />
      )}
      {children}
    </div>
  );
}

type BarButtonProps = { icon: string; title: string; onClick: () => void };

export function BarButton({ icon, title, onClick }: BarButtonProps): ReactElement {
  return <Button type="text" icon={<MaterialIcon name={icon} />} title={title} aria-label={title} onClick={onClick} />;
}

const IDENTIFIABLE = html`<b>This document contains patient identifiable data.</b><br><br>Select yes to confirm you will handle the document in accordance with your organisation's information governance policies and procedures. `;

async function downloadReport(dispatch: Dispatch, id: Id, includeDraft = false): Promise<void> {
  if (!(await confirmed({ dispatch }, { message: IDENTIFIABLE, cancelLabel: "Cancel" }))) return;
  try {
    await offerDownload({
      texts: {
        preparing: "Preparing report...",
        checking: "Checking files for virus...",
        infected: "One of the files attached to the report contains a computer virus. It has already been quarantined.",
        ready: "to download the report zip archive.",
      },
      request: () => http.get<DownloadLink>(path`/consultation/reportZipLink/${id}`),
      addressOf: (p) => `/consultation/reportZipDownload?${formEncode({ p, ...(includeDraft && { includeDraft }) })}`,
    });
  } catch {
    dispatch(UIActions.Actions.ShowAlert("You do not have permission to download the report."));
  }
}

async function emailReport(dispatch: Dispatch, id: Id): Promise<void> {
  const title = "E-mail report";
  const message = "Please enter an e-mail address to receive the report.";
  const emailAddress = String((await prompted({ dispatch }, { title, message })) ?? "").trim();
  if (!emailAddress) return;
  if (!validEmail(emailAddress)) {
    dispatch(UIActions.Actions.ShowAlert("The e-mail address you have entered is not a valid NHS e-mail address."));
    return;
  }
  const isOwn = await new Promise<boolean>((callback) => {
    dispatch(UserActions.Actions.IsOrganisationEmail({ email: emailAddress, callback }));
  });
  const question = html`Please confirm you want to send this report containing<br>patient identifiable information to <b>${emailAddress}</b>?`;
  const warning = html`The mailbox (<b>${emailAddress}</b>) belongs to someone<br>outside your organisation. <br><br> ${question}`;
  if (!(await confirmed({ dispatch }, { title, message: isOwn ? question : warning }))) return;
  const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
  dispatch(MessageListActions.Actions.EmailReport({ id, emailAddress }));
}
