import dayjs, { type Dayjs } from "dayjs";
import type { ReportDateType } from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import { SHOWN_DATE } from "../../../../src/js/common/utils/times/dates";

/** When a report is sent: once, or again and again. */
export type Schedule =
  | { dateType: "OneTime"; sendDate: string }
  | { dateType: Exclude<ReportDateType, "OneTime">; cadence: number; sendDay: number | null };

/** Reports are made while hardly anybody is at work. */
const HOUR = 3;

export const UNITS = { Days: "day", Weeks: "week", Months: "month" } as const;

/** When it is due after `now`; the time when it was due before sets the pace. A single report is due once. */
export function nextSendOf(schedule: Schedule, now: number, former?: number): number | undefined {
  if (schedule.dateType === "OneTime") {
    const due = dayjs(schedule.sendDate, SHOWN_DATE, true).hour(HOUR).valueOf();
    return due > now ? due : undefined;
  }
  const unit = UNITS[schedule.dateType];
  let next = former === undefined ? firstDay(schedule, nextNight(now)) : dayjs(former).add(schedule.cadence, unit);
  while (next.valueOf() <= now) next = next.add(schedule.cadence, unit);
  return next.valueOf();
}

function nextNight(now: number): Dayjs {
  const night = dayjs(now).startOf("day").hour(HOUR);
  return night.valueOf() > now ? night : night.add(1, "day");
}

/** The first one, from this night on, that is a day for sending. */
function firstDay({ dateType, sendDay }: Exclude<Schedule, { dateType: "OneTime" }>, night: Dayjs): Dayjs {
  if (dateType === "Days" || sendDay === null) return night;
  if (dateType === "Weeks") return night.add((sendDay - night.day() + 7) % 7, "day");
  return (night.date() <= sendDay ? night : night.add(1, "month")).date(sendDay);
}
