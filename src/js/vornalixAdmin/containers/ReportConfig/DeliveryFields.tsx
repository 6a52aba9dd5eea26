/*
 * Draws the upload settings for the chosen delivery method and a button that tries them. The
 * method selects a list of report fields, each typed value goes up through onEdit under its own
 * key, and the same settings are gathered into one object for the test.
 */
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import type { ScheduledReportConfig } from "../../../common/records/administration/ScheduledReportConfig";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { storedSecret } from "../../../common/utils/typing/storedSecret";
import type { DeliveryTest } from "../../actions/VornalixAdminActions/reportConfigs";
import { TrimmedBox } from "../TrimmedBox";
import type { SectionProps } from "./FormSection";
import classes from "./ReportConfig.module.css";
import { TestingButton } from "./TestingButton";

/**
 * The keys are field names of the report itself, used both to read a value and to write it back;
 * as const keeps them literal, so that report[key] can be type-checked.
 */
const MESH_VALUE_KEYS = [
  { key: "meshMailboxId", label: "MailBox ID" },
  { key: "meshWorkflowId", label: "Workflow ID" },
  { key: "meshSubject", label: "Subject" },
  { key: "meshOdsCode", label: "ODS Code" },
] as const;

const SFTP_VALUE_KEYS = [
  { key: "sftpIp", label: "Host" },
  { key: "sftpPort", label: "Port" },
  { key: "sftpUsername", label: "Username" },
  { key: "sftpPwd", label: "Password" },
  { key: "sftpPath", label: "Upload Path" },
] as const;

/** Where the report is uploaded, which can be tried. */
export function DeliveryFields({ report, onEdit, dispatch }: SectionProps & { dispatch: Dispatch }): ReactElement {
  // SFTP and SFTP/HSCN share one list and the same stored fields, so switching between them keeps
  // what was typed.
  const keys = report.communicationMethod === "MESH" ? MESH_VALUE_KEYS : SFTP_VALUE_KEYS;
  // The object's text serves as the testing button's key. It includes the method, so even going
  // from SFTP to SFTP/HSCN with the same host brings a new, untried button.
  const delivery = deliveryOf(report);
  return (
    <div className={classes.fields}>
      {keys.map(({ key, label }) => (
        <LabelledField key={key} label={label}>
          {(id) => (
            <TrimmedBox
              id={id}
              {...(key === "sftpPwd" && storedSecret)}
              value={report[key]}
              onChange={(text) => onEdit({ [key]: text })}
            />
          )}
        </LabelledField>
      ))}
      {/* What was answered about other settings says nothing about these. */}
      <TestingButton key={JSON.stringify(delivery)} delivery={delivery} dispatch={dispatch} />
    </div>
  );
}

/**
 * The test takes MESH settings under shorter names than the report has, such as mailboxId for
 * meshMailboxId; SFTP names stay the same.
 */
function deliveryOf(report: ScheduledReportConfig): DeliveryTest {
  const { communicationMethod, sftpIp, sftpPort, sftpUsername, sftpPwd, sftpPath } = report;
  if (communicationMethod !== "MESH") return { communicationMethod, sftpIp, sftpPort, sftpUsername, sftpPwd, sftpPath };
  const { meshMailboxId: mailboxId, meshSubject: subject, meshOdsCode: odsCode, meshWorkflowId: workflowId } = report;
  return { communicationMethod, mailboxId, subject, odsCode, workflowId };
}
