import dayjs from "dayjs";
import type { ScheduledReportConfig } from "../../../common/records/administration/ScheduledReportConfig";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SHOWN_DATE } from "../../../common/utils/times/dates";

/** By then the night's reports have gone out. */
const SENT_HOUR = 3;

/** The day on which a report is due next. A single one has none left once it has been sent. */
export function getNextSend(report: Persistent<ScheduledReportConfig>): string {
  const nextSend = report.get("nextSend");
  if (!nextSend) return "-";
  const day = dayjs(nextSend);
  const isOver = report.get("dateType") === "OneTime" && day.startOf("day").hour(SENT_HOUR).isBefore(dayjs());
  return isOver ? "-" : day.format(SHOWN_DATE);
}
