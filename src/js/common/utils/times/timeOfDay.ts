import dayjs, { type Dayjs } from "dayjs";

/** Read on a day that has all hours: where summer time begins today, one is missing. */
export function timeOfDay(time: string, format: "H:mm" | "HH:mm"): Dayjs {
  return dayjs(`2000-01-01 ${time}`, `YYYY-MM-DD ${format}`, true);
}
