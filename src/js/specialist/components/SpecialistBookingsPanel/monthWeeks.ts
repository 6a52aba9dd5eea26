import dayjs, { type Dayjs } from "dayjs";
import { ISO_DATE } from "../../../common/utils/dates";

/** The weeks, from Monday to Sunday, that a month ("YYYY-MM") has days in. */
export function monthWeeks(month: string): Dayjs[][] {
  const first = dayjs(`${month}-01`, ISO_DATE, true);
  const leading = (first.day() + 6) % 7;
  const weeks = Math.ceil((leading + first.daysInMonth()) / 7);
  return Array.from({ length: weeks }, (_week, week) =>
    Array.from({ length: 7 }, (_day, day) => first.add(week * 7 + day - leading, "day")),
  );
}
