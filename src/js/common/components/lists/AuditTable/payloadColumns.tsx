/*
 * Defines table columns that each show one value from the payload of an audit record, keyed by
 * field name so that a table can pick the ones it wants. Long or multiple values are cut short in
 * the cell and handed in full to `Detailed`.
 */
import type { ReactNode } from "react";
import type { AuditRecord } from "../../../records/cases/AuditRecord";
import type { Persistent } from "../../../utils/store/persistent";
import { Detailed } from "../../controls/Detailed";
import type { Column } from "../FilteredCases/CaseTable";

export type PayloadField = "requestEmail" | "recipientEmail" | "caseParticipantsEmails" | "reasonForDeletion";

const SHOWN_OF_REASON = 20;

/** Values of a record that have a column of their own. */
export const PAYLOAD_COLUMNS: Record<PayloadField, Column<Persistent<AuditRecord>>> = {
  requestEmail: {
    title: "Requester Email",
    cell: (audit) => audit.get("payload").get("Email that requested case deletion") || " - ",
  },
  recipientEmail: {
    title: "Recipient Email",
    cell: (audit) => <Addresses joined={audit.get("payload").get("recipientEmail")} />,
  },
  caseParticipantsEmails: {
    title: "Case Participants Emails",
    cell: (audit) => <Addresses joined={audit.get("payload").get("caseParticipantsEmails")} />,
  },
  reasonForDeletion: {
    title: "Reason For Deletion",
    cell(audit) {
      const reason = audit.get("payload").get("reasonForDeletion") ?? "";
      // A missing reason leaves the cell empty. Exactly 20 characters are shown whole; 21 are cut
      // to the first 20 and three dots.
      if (reason.length <= SHOWN_OF_REASON) return reason;
      return <Detailed detail={reason}>{reason.slice(0, SHOWN_OF_REASON)}...</Detailed>;
    },
  },
};

function Addresses({ joined = "" }: { joined: string | undefined }): ReactNode {
  // Doubled or trailing semicolons add no entry: "a;;b;" becomes a and b, so the cell shows "a
  // ..." and the detail has one per line.
  const [first, ...others] = joined.split(";").filter(Boolean);
  if (!first) return " - ";
  return others.length === 0 ? first : <Detailed detail={[first, ...others].join("\n")}>{first} ...</Detailed>;
}
