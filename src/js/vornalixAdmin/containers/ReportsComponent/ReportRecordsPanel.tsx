/*
 * Shows the runs of a report as a table, or a hint when there are none. Each cell is worked out
 * from the run's record while rendering: recipients with an icon each, the outcome with its
 * description, and the time in minutes. The panel keeps no state and loads nothing, so what it
 * shows depends on the records passed in.
 */
import type { ReactElement, ReactNode } from "react";
import { Detailed } from "../../../common/components/controls/Detailed";
import { CaseTable, type Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { EmptyHint } from "../../../common/components/lists/NoResultFoundComponent";
import type { ReportConfigRunRecord } from "../../../common/records/administration/ScheduledReportConfig";
import type { Persistent } from "../../../common/utils/store/persistent";
import classes from "./ReportsComponent.module.css";
import { StatusIcon } from "./StatusIcon";

type Run = Persistent<ReportConfigRunRecord>;

const COLUMNS: Column<Run>[] = [
  { title: "Send date", cell: (run) => run.get("dateCreated") },
  { title: "Send via", cell: (run) => run.get("method") },
  { title: "Email", cell: recipientsOf },
  { title: "Manually", cell: (run) => yesOrNo(run.get("manually")) },
  { title: "Status", cell: (run) => <RunStatus run={run} /> },
  { title: "Time taken (mins)", cell: (run) => minutesTaken(run.get("spend")) },
];

/** How the latest runs of a report went. */
export function ReportRecordsPanel({ records }: { records: Iterable<Run> }): ReactElement {
  // An iterable has no length, so it is copied into an array before it can be tested for being
  // empty.
  const rows = [...records];
  if (rows.length === 0) return <EmptyHint text="No history" className="noData" />;
  return <CaseTable columns={COLUMNS} rows={rows} />;
}

/** Older runs tell only whether all went well. */
function recipientsOf(run: Run): ReactNode {
  const addresses = run.get("email");
  const recipients = addresses
    ? addresses.split(",").map((email) => ({
        email: email.trim(),
        icon: <StatusIcon status={run.get("success") ? "Success" : "Failure"} />,
      }))
    : (run.get("recordEmails")?.toArray() ?? []).map((recipient) => ({
        email: recipient.get("email"),
        icon: <StatusIcon status={recipient.get("status")} content={recipient.get("description")} />,
      }));
  // A run that names no recipients, neither as text nor as a list, leaves the cell empty.
  if (recipients.length === 0) return null;
  return (
    <div>
      {recipients.map(({ email, icon }) => (
        <div key={email} className={classes.recipient}>
          {icon}
          <span>{email}</span>
        </div>
      ))}
    </div>
  );
}

function RunStatus({ run }: { run: Run }): ReactElement {
  const success = run.get("success");
  const description = run.get("description");
  // Null has to be tested first: it is falsy, too, and would otherwise read as "Fail".
  const status = success === null ? "Pending" : success ? "Success" : "Fail";
  if (!description) return <span>{status}</span>;
  return (
    <Detailed detail={description}>
      {status} {!success && <i className={`fa fa-info-circle ${classes.info}`} aria-hidden="true" />}
    </Detailed>
  );
}

/**
 * Null means that no answer is recorded, which is shown as a blank rather than as "No".
 */
const yesOrNo = (answer: boolean | null): string => (answer === null ? "" : answer ? "Yes" : "No");

const MINUTE = 60_000;

/**
 * Takes milliseconds. A missing time counts as 0 and gives a blank, 30000 gives "< 1", and from
 * one minute on it rounds up, so 61000 gives "2".
 */
function minutesTaken(spend = 0): string {
  if (spend === 0) return "";
  return spend < MINUTE ? "< 1" : String(Math.ceil(spend / MINUTE));
}
