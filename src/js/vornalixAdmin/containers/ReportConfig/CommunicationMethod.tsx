/*
 * Asks by which way a report is delivered and shows the fields which that way needs. E-mail brings
 * a list of recipients; MESH and the two SFTP ways bring upload settings and a further section for
 * a confirming address. Choices and typed text go up through onEdit, and the new report decides
 * what is drawn.
 */
import { Radio } from "antd";
import type { ReactElement } from "react";
import type { ReportDelivery } from "../../../common/records/administration/ScheduledReportConfig";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { TrimmedBox } from "../TrimmedBox";
import { DeliveryFields } from "./DeliveryFields";
import { FormSection, type SectionProps } from "./FormSection";
import { Recipients } from "./Recipients";
import classes from "./ReportConfig.module.css";
import { hasEmailError } from "./reportRules";

/** How the report reaches whom it is for; whoever gets it otherwise than by e-mail has an address that confirms it. */
export function CommunicationMethod(props: SectionProps & { dispatch: Dispatch }): ReactElement {
  const { report, onEdit } = props;
  const { communicationMethod: method, emails, confirmEmail } = report;
  // E-mail needs at least one field to type in, so a missing or empty list becomes one blank
  // address, while a filled list is kept. Other ways set the list to null, so going to MESH and
  // back starts again with one blank. Upload settings are not touched.
  const choose = (chosen: ReportDelivery): void =>
    onEdit({
      communicationMethod: chosen,
      emails: chosen === "Email" ? (emails?.length ? emails : [""]) : null,
    });
  // Made once and placed under the radio it belongs to: MESH has its own place, the two SFTP ways
  // share one.
  const fields = <DeliveryFields {...props} />;
  return (
    <>
      <FormSection heading="Communication Method">
        <Radio.Group
          className={classes.choices}
          aria-label="Communication Method"
          value={method}
          onChange={({ target }) => choose(target.value)}
        >
          <Radio value="Email">Email</Radio>
          {method === "Email" && (
            <Recipients emails={emails ?? []} onChange={(changed) => onEdit({ emails: changed })} />
          )}
          <Radio value="MESH">MESH</Radio>
          {method === "MESH" && fields}
          <Radio value="SFTP/HSCN">SFTP/HSCN</Radio>
          <Radio value="SFTP">SFTP</Radio>
          {(method === "SFTP/HSCN" || method === "SFTP") && fields}
          <Radio value="DLPReport" disabled>
            DLP Report
          </Radio>
        </Radio.Group>
      </FormSection>
      {method && method !== "Email" && (
        <FormSection heading="Confirm Email">
          <TrimmedBox
            aria-label="Confirm Email"
            inputMode="email"
            placeholder="Enter confirm email"
            className={classes.email}
            status={hasEmailError(confirmEmail) ? "error" : undefined}
            value={confirmEmail}
            onChange={(text) => onEdit({ confirmEmail: text })}
          />
        </FormSection>
      )}
    </>
  );
}
