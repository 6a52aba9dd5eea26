import dayjs from "dayjs";
import type { ScheduledReportConfig } from "../../records/administration/ScheduledReportConfig";
import type { Holding } from "../store/holding";
import { mondayOf, SHOWN_DATE } from "./dates";

type Scheduled = Pick<ScheduledReportConfig, "dateType" | "dateRange" | "fromDate" | "toDate">;

/** In place of a number of weeks or months: the last whole one, and the one that is under way. */
export const PREVIOUS = -1;
export const PRESENT = 0;

/** The first and the last day that a report covers when it is sent today, or was due on another day, as DD/MM/YYYY. */
export function getConfigPeriod(report: Holding<Scheduled>, today = dayjs()): [first: string, last: string] {
  const range = Number(report.get("dateRange") ?? 0);
  const days = (first: dayjs.Dayjs, last = today): [string, string] => [
    first.format(SHOWN_DATE),
    last.format(SHOWN_DATE),
  ];

  switch (report.get("dateType")) {
    case "OneTime":
      return [report.get("fromDate") ?? "", report.get("toDate") ?? ""];
    case "Months": {
      const firstOfMonth = today.startOf("month");
      if (range === PREVIOUS) return days(firstOfMonth.subtract(1, "month"), firstOfMonth.subtract(1, "day"));
      return days(range === PRESENT ? firstOfMonth : today.subtract(range, "month"));
    }
    case "Weeks": {
      const monday = mondayOf(today);
      if (range === PREVIOUS) return days(monday.subtract(7, "day"), monday.subtract(1, "day"));
      return days(range === PRESENT ? monday : today.subtract(range, "week"));
    }
    default:
      return days(today.subtract(range, "day"));
  }
}
