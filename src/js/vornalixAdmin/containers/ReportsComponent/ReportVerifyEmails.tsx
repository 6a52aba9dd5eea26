/*
 * Lists a report's recipients in a table with the state of their confirmation and the last email
 * sent to them, or a hint when there are none. Each recipient is wrapped in a row together with
 * its address, and the columns read from that row.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { CaseTable, type Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { EmptyHint } from "../../../common/components/lists/NoResultFoundComponent";
import type { ReportConfigEmailStatus } from "../../../common/records/administration/ScheduledReportConfig";
import { mapOf, type Persistent } from "../../../common/utils/store/persistent";

type Recipient = Persistent<ReportConfigEmailStatus>;

type Row = MapOf<{ id: string; recipient: Recipient }>;

const COLUMNS: Column<Row>[] = [
  { title: "Email", cell: (row) => row.get("id") },
  { title: "Status", cell: (row) => (row.get("recipient").get("confirmed") ? "Verified" : "Pending") },
  { title: "Last email sent", cell: (row) => row.get("recipient").get("lastSent") || "-" },
];

/** Which of a report's recipients have agreed to get it. */
export function ReportVerifyEmails({ emails }: { emails: Iterable<Recipient> }): ReactElement {
  // The address doubles as the row's id, and the email column reads it back from there.
  const rows = [...emails].map((recipient) => mapOf({ id: recipient.get("email"), recipient }));
  if (rows.length === 0) return <EmptyHint text="No email" className="noData" />;
  return <CaseTable columns={COLUMNS} rows={rows} />;
}
