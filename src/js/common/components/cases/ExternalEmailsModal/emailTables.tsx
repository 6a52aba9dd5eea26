import type { ReactElement } from "react";
import type { CaseListEntry } from "../../../records/cases/CaseRecord";
import type { ReportAddress } from "../../../records/cases/ReportDestination";
import type { Held } from "../../../utils/store/fieldsOf";
import { type DeliveryRow, deliveryRows, getEmailLabel } from "./deliveries";
import classes from "./ExternalEmailsModal.module.css";

type CaseProps = { call: Held<CaseListEntry> };

const HEADINGS = ["", "Secure email address", "Is delivery to this address tracked by Vornalix?"];

/** Every address that a case and its report went to, and whether the e-mail arrived. */
export function ExternalCaseEmailsTable({ call }: CaseProps): ReactElement {
  const rows = deliveryRows(call).map((row) => ({ ...withTracking(row), delivered: row.delivered ?? "-" }));
  return <AddressTable headings={[...HEADINGS, "Delivered?"]} rows={rows} />;
}

/** The same without the tracked copies and without what became of the e-mails. */
export function EmailsTable({ call }: CaseProps): ReactElement {
  const rows = deliveryRows(call).filter(({ isAdditional }) => !isAdditional);
  return <AddressTable headings={HEADINGS} rows={rows.map(withTracking)} />;
}

export type ConfirmedAddresses = {
  /** The service's own address, then copies. */
  externalHospitalEmails?: string[];
  /** Where the report goes. */
  externalSummaryDecisions?: ReportAddress[];
};

/** The addresses that a case is about to be sent to. */
export function ConfirmEmailsTable({
  externalHospitalEmails = [],
  externalSummaryDecisions = [],
}: ConfirmedAddresses): ReactElement {
  const [main = "", ...copies] = externalHospitalEmails;
  const rows = [
    { label: getEmailLabel("MainEmail"), email: main },
    ...externalSummaryDecisions.map(({ decision, email }) => ({ label: getEmailLabel(decision), email })),
    ...copies.map((email) => ({ label: "Copied to this email", email })),
  ];
  return (
    <>
      <p>Please make sure these are the email addresses you would like to use:</p>
      <AddressTable rows={rows} />
    </>
  );
}

type Row = { label: string; email: string; tracked?: string; delivered?: string };

function withTracking({ label, email = "-", isTracked }: DeliveryRow): Row {
  return { label, email, tracked: isTracked ? "Yes" : "No" };
}

function AddressTable({ headings, rows }: { headings?: string[]; rows: Row[] }): ReactElement {
  return (
    <div className={classes.scroller}>
      <table className={classes.table}>
        {headings && (
          <thead>
            <tr>
              {headings.map((heading) => (
                <th key={heading} scope="col">
                  {heading}
                </th>
              ))}
            </tr>
          </thead>
        )}
        <tbody>
          {rows.map(({ label, email, tracked, delivered }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the same address may be listed twice, and no row ever moves
            <tr key={index}>
              <th scope="row">{label}</th>
              <td className="selectable-text">{email}</td>
              {tracked && <td>{tracked}</td>}
              {delivered && <td>{delivered}</td>}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
