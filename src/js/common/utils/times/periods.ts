import type { Dayjs } from "dayjs";
import { mondayOf, SHOWN_DATE } from "./dates";
import { ukTime } from "./ukTime";

/** A stretch of days that can be chosen with one click, as DD/MM/YYYY. */
export type Period = { readonly label: string; readonly start: string; readonly end: string };

/** The days are worked out whenever they are read: the page may be open for longer than a day. */
function period(label: string, start: (today: Dayjs) => Dayjs, end = (today: Dayjs): Dayjs => today): Period {
  return {
    label,
    get start() {
      return start(ukTime()).format(SHOWN_DATE);
    },
    get end() {
      return end(ukTime()).format(SHOWN_DATE);
    },
  };
}

const today = period("Today", (today) => today);
export const thisWeek = period("This week", mondayOf, (today) => mondayOf(today).add(6, "day"));
const thisMonth = period(
  "This month",
  (today) => today.startOf("month"),
  (today) => today.endOf("month"),
);
export const last30Days = period("Last 30 days", (today) => today.subtract(30, "day"));
/** From before the first case. The server reads it like any other day. */
export const anyTime = period("Any time", (today) => today.year(2000).startOf("year"));

export const periods: readonly Period[] = [
  today,
  thisWeek,
  thisMonth,
  last30Days,
  period("Last 3 months", (today) => today.subtract(3, "month")),
  period("Last 6 months", (today) => today.subtract(6, "month")),
];

/** For what is to come. */
export const nextPeriods: readonly Period[] = [
  today,
  thisWeek,
  thisMonth,
  next("Next 30 days", 30, "day"),
  next("Next 3 months", 3, "month"),
  next("Next 6 months", 6, "month"),
];

function next(label: string, count: number, unit: "day" | "month"): Period {
  return period(
    label,
    (today) => today,
    (today) => today.add(count, unit),
  );
}

/** This month with the whole ones before it. */
const months = (count: number): Period =>
  period(
    `Last ${count} months`,
    (today) => today.subtract(count, "month").startOf("month"),
    (today) => today.endOf("month"),
  );

/** For audit trails. */
export const auditPeriods: readonly Period[] = [today, thisWeek, thisMonth, last30Days, months(3), months(6)];

type Days = { from: string; to: string };

/** As somebody has chosen them; what is null is not chosen. */
export type ChosenDays = { from?: string | null; to?: string | null };

/** Where nobody has chosen a day, the period's own one holds. */
export const daysWithin = (period: Period, { from, to }: ChosenDays): Days => ({
  from: from ?? period.start,
  to: to ?? period.end,
});

/** What is new about them: a day that nobody has chosen goes on following the calendar. */
export const newDays = (shown: Days, { from, to }: Days): Partial<Days> => ({
  ...(from !== shown.from && { from }),
  ...(to !== shown.to && { to }),
});

const yesterday = (today: Dayjs): Dayjs => today.subtract(1, "day");
export const last7Days = period("Last 7 days", (today) => today.subtract(7, "day"));

/** For patients who were referred. */
export const referralPeriods: readonly Period[] = [
  period("Yesterday", yesterday, yesterday),
  today,
  thisWeek,
  period(
    "Last 2 weeks",
    (today) => mondayOf(today).subtract(1, "week"),
    (today) => mondayOf(today).add(6, "day"),
  ),
  last7Days,
  thisMonth,
];
