/*
 * Defines the columns for cases that were taken and hands them with the rows to ClickableTable,
 * which draws them. Plain fields go through column, while the specialist, the outcome, the
 * durations and the report have cells of their own. Written cases get another title for the
 * waiting time and start without the columns that only suit a call.
 */
import { memo, type ReactNode } from "react";
import { ExternalCaseEmailComponent } from "../../../../common/components/cases/ExternalCaseEmailComponent";
import { ClickableTable } from "./ClickableTable";
import { type CaseColumn, type CaseTableProps, column, firstColumns, type Row } from "./caseColumns";
import { ReportSent } from "./ReportSent";
import { emptyValue, hhmmss } from "./values";

/** Cases that somebody took. */
export const AssignedCasesTable = memo(function AssignedCasesTable({ cases, caseType, ...owner }: CaseTableProps) {
  // Only TEXT counts as written here; EMAIL keeps the headings of calls.
  const isWritten = caseType === "TEXT";
  const columns: CaseColumn[] = [
    ...firstColumns(owner),
    { title: "Name of Specialist", cell: specialistOf },
    { ...column("Reason for Call", "reasonOfCall"), isHidden: isWritten },
    column("Service", "service"),
    column("Pathway", "pathway"),
    column("Triage Hub", "triageHub"),
    column("Presenting Complaint Free Text", "complaintFreeText"),
    duration(isWritten ? "Time to complete report" : "Time Waiting", "waitingTime"),
    { ...duration("Answered Call Length", "durationTime"), isHidden: isWritten },
    { title: "Report Sent", cell: (row) => <ReportSent row={row} />, isControl: true },
    { title: "Specialist Outcome", cell: outcomeOf },
    column("Caller Star Rating", "rating"),
    column("Patient's registered practice", "registeredPracticeOdsCode"),
    column("e-RS UBRN", "ERS_UBRN"),
    column("e-RS submission date", "ERS_release_date"),
  ];
  return <ClickableTable columns={columns} rows={cases.get("items")} owner={owner} />;
});

/**
 * Both durations share the format named in the title. Since columns are chosen by title, a changed
 * title makes another column.
 */
const duration = (title: string, field: "waitingTime" | "durationTime"): CaseColumn => ({
  title: `${title} (hh:mm:ss)`,
  cell: (row) => emptyValue(hhmmss(row.get(field))),
});

/**
 * A case that went to an external hospital has e-mail addresses to show in place of a specialist's
 * name.
 */
function specialistOf(row: Row): ReactNode {
  if (!row.get("isExternalHospital")) return emptyValue(row.get("specialistFullName"));
  return <ExternalCaseEmailComponent call={row} externalHospitalEmails={row.get("externalHospitalEmails")} />;
}

function outcomeOf(row: Row): ReactNode {
  if (row.get("isExternalHospital")) return "No outcome in Vornalix because case referred via email";
  return emptyValue(row.get("specialistOutcome"));
}
