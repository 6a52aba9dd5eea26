/*
 * Defines the columns for every state other than assigned, so cancelled calls are listed here too.
 * It leaves the drawing to ClickableTable.
 */
import { memo } from "react";
import { ClickableTable } from "./ClickableTable";
import { type CaseTableProps, column, firstColumns } from "./caseColumns";

/** Cases that nobody took. */
export const UnassignedCasesTable = memo(function UnassignedCasesTable({ cases, caseType, ...owner }: CaseTableProps) {
  const isWritten = caseType === "TEXT";
  // For TEXT the reason is only hidden and can be ticked, whereas the waiting time is left out and
  // not offered at all.
  const columns = [
    ...firstColumns(owner),
    { ...column("Reason for Call", "reasonOfCall"), isHidden: isWritten },
    column("Pathway", "pathway"),
    column("Triage Hub", "triageHub"),
    column("Presenting Complaint Free Text", "complaintFreeText"),
    ...(isWritten ? [] : [column("Time Waiting (secs)", "waitingTime")]),
  ];
  return <ClickableTable columns={columns} rows={cases.get("items")} owner={owner} />;
});
