import dayjs from "dayjs";
import { SHOWN_DATE } from "./dates";

const today = dayjs();
const monday = today.subtract((today.day() + 6) % 7, "day");
const period = (label: string, start: dayjs.Dayjs, end = today) => ({
  label,
  start: start.format(SHOWN_DATE),
  end: end.format(SHOWN_DATE),
});

/** The times that lists and figures can be narrowed to, as of the day on which the page was opened. */
export const periods = [
  period("Today", today),
  period("This week", monday, monday.add(6, "day")),
  period("This month", today.startOf("month"), today.endOf("month")),
  period("Last 30 days", today.subtract(30, "day")),
  period("Last 3 months", today.subtract(3, "month")),
  period("Last 6 months", today.subtract(6, "month")),
];
