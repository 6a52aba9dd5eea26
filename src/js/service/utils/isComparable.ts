import dayjs, { type Dayjs } from "dayjs";
import type { ReportingPeriod } from "../../common/reducers/analytics";
import { mondayOf, SHOWN_DATE } from "../../common/utils/times/dates";

const dayOf = (shown: string): Dayjs => dayjs(shown, SHOWN_DATE, true);

/** Whole months, whole weeks and single days have others to be compared with. */
export function isComparable(period: ReportingPeriod): boolean {
  const [start, end] = [dayOf(period.start), dayOf(period.end)];
  const next = end.add(1, "day");
  const isMonths = start.date() === 1 && next.date() === 1;
  const isWeeks = start.isSame(mondayOf(start)) && next.isSame(mondayOf(next));
  return isMonths || isWeeks || start.isSame(end);
}
