import dayjs, { type Dayjs } from "dayjs";
import { SHOWN_DATE } from "../../utils/times/dates";

const SHOWN_TIME = "h:mm a";
const WRITTEN = ["h:mm a", "hh:mm a", "h:mm A", "hh:mm A"].map((time) => `${SHOWN_DATE} ${time}`);

/** A point in time, given as milliseconds since 1970 or in words. */
export function momentOf(value: unknown): Dayjs | undefined {
  const moment = typeof value === "number" ? dayjs(value) : dayjs(String(value ?? ""), WRITTEN, true);
  return moment.isValid() ? moment : undefined;
}

/** The same as its date and its time of day. */
export function dateAndTime(value: unknown): [date: string, time: string] | undefined {
  const moment = momentOf(value);
  return moment && [moment.format(SHOWN_DATE), moment.format(SHOWN_TIME)];
}

/** 2 minutes 5 seconds */
export function durationText(milliseconds = 0): string {
  const seconds = Math.round(milliseconds / 1000);
  return [inUnit(Math.floor(seconds / 60), "minute"), inUnit(seconds % 60, "second")].filter(Boolean).join(" ");
}

function inUnit(count: number, unit: string): string {
  if (count === 0) return "";
  return `${count} ${unit}${count === 1 ? "" : "s"}`;
}
