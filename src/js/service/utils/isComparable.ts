import dayjs from "dayjs";
import type { ReportingPeriod } from "../../common/reducers/analytics";
import { mondayOf, SHOWN_DATE } from "../../common/utils/dates";

/** Whole months, whole weeks and single days have others to be compared with. */
export function isComparable(period: ReportingPeriod): boolean {
  const [start, end] = [period.start, period.end].map((day) => dayjs(day, SHOWN_DATE, true));
  if (!start || !end) return false;
  const next = end.add(1, "day");
  const isMonths = start.date() === 1 && next.date() === 1;
  const isWeeks = start.isSame(mondayOf(start)) && next.isSame(mondayOf(next));
  return isMonths || isWeeks || start.isSame(end);
}
