import dayjs, { type Dayjs } from "dayjs";
import { ISO_DATE, mondayOf } from "../../../common/utils/times/dates";

/** The weeks, from Monday to Sunday, that a month ("YYYY-MM") has days in. */
export function monthWeeks(month: string): Dayjs[][] {
  const first = dayjs(`${month}-01`, ISO_DATE, true);
  const monday = mondayOf(first);
  const weeks = Math.ceil(first.endOf("month").diff(monday, "week", true));
  return Array.from({ length: weeks }, (_week, week) =>
    Array.from({ length: 7 }, (_day, day) => monday.add(week * 7 + day, "day")),
  );
}
