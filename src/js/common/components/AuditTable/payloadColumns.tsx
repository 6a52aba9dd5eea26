/*
 * Defines the audit table columns whose values come out of a record's payload. Missing values
 * become a dash or an empty text, and long ones are cut to a button that shows the whole in a
 * popover. Both address columns share one way of shortening.
 */
import { Popover } from "antd";
import type { ReactElement, ReactNode } from "react";
import type { AuditRecord } from "../../records/AuditRecord";
import type { Persistent } from "../../utils/persistent";
import type { Column } from "../FilteredCases/CaseTable";
import classes from "./AuditTable.module.css";

export type PayloadField = "requestEmail" | "recipientEmail" | "caseParticipantsEmails" | "reasonForDeletion";

const SHOWN_OF_REASON = 20;

/** Values of a record that have a column of their own. */
export const PAYLOAD_COLUMNS: Record<PayloadField, Column<Persistent<AuditRecord>>> = {
  requestEmail: {
    title: "Requester Email",
    // The payload keeps this one under a worded key, unlike the others. `||` also turns an empty
    // text into the dash.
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
      // A reason of 20 characters is shown whole; one of 21 is cut to its first 20 and three dots.
      if (reason.length <= SHOWN_OF_REASON) return reason;
      return <Shortened whole={reason}>{reason.slice(0, SHOWN_OF_REASON)}...</Shortened>;
    },
  },
};

function Addresses({ joined = "" }: { joined: string | undefined }): ReactNode {
  // Dropping empty parts lets "a;b;" give two addresses, shown as "a ...", and ";" give none,
  // shown as a dash.
  const [first, ...others] = joined.split(";").filter(Boolean);
  if (!first) return " - ";
  return others.length === 0 ? first : <Shortened whole={[first, ...others].join("\n")}>{first} ...</Shortened>;
}

/** The whole text shows over it, also by key and by touch. */
function Shortened({ whole, children }: { whole: string; children: ReactNode }): ReactElement {
  return (
    <Popover trigger={["hover", "focus"]} content={<div className={classes.whole}>{whole}</div>}>
      <button type="button" className={classes.shortened}>
        {children}
      </button>
    </Popover>
  );
}
