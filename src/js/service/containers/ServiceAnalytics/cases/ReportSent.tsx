/*
 * Shows in one cell how often the report of a case was sent, with a popover that lists the
 * deliveries. What can be said depends on when the call was made, so the dates are checked before
 * the records.
 */
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { PopoverButton } from "../../../../common/components/controls/PopoverButton";
import { ResponsiveTable } from "../../../../common/components/lists/ResponsiveTable";
import { SEND_RECORD_TYPE_LABELS } from "../sendRecordTypes";
import type { Row } from "./caseColumns";
import { emptyValue } from "./values";

/** Deliveries are recorded since the first day, and their dates are right after the second. */
const RECORDED_SINCE = new Date(2020, 2, 21).getTime();
/**
 * Months count from zero, so this is 20 April 2020 and the one above 21 March 2020, both at local
 * midnight.
 */
const DATED_SINCE = new Date(2020, 3, 20).getTime();

/** How often a case's report went out; opens to whom. */
export function ReportSent({ row }: { row: Row }): ReactElement {
  // A case without a date counts as older than all records and gets the empty value.
  const called = row.get("calledDateTime") ?? 0;
  const records = row.get("sendRecords");
  if (called < RECORDED_SINCE) return <>{emptyValue(null)}</>;
  // From the first recorded day on, no records means that nothing was sent, which is a real 0 and
  // not an unknown.
  if (!records?.size) return <>0</>;
  // Decided by the call's date for the whole list: a case of 15 April 2020 shows its deliveries
  // without the date column.
  const isDated = called > DATED_SINCE;
  return (
    <PopoverButton
      type="link"
      aria-label={`Report of case ${row.get("id")} sent: ${records.size}`}
      panel={() => (
        <>
          <h4>Report sent records</h4>
          <ResponsiveTable>
            <thead>
              <tr>
                {isDated && <th>Date</th>}
                <th>From</th>
                <th>To</th>
              </tr>
            </thead>
            <tbody>
              {records.map((record) => (
                <tr key={record.get("id")}>
                  {isDated && <td>{dayjs(record.get("dateCreated")).format("DD/MM/YYYY h:mm a")}</td>}
                  <td>{record.get("from") || "System"}</td>
                  <td title={SEND_RECORD_TYPE_LABELS[record.get("type")]}>{record.get("to")}</td>
                </tr>
              ))}
            </tbody>
          </ResponsiveTable>
        </>
      )}
    >
      {records.size}
    </PopoverButton>
  );
}
