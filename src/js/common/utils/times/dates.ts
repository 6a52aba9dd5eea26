import dayjs, { type Dayjs } from "dayjs";
import customParseFormat from "dayjs/plugin/customParseFormat.js";

dayjs.extend(customParseFormat);

/** How people read and type a date, and how most of the server's fields hold one. */
export const SHOWN_DATE = "DD/MM/YYYY";
/** How an outcome's date and time are shown, held and sent. */
export const DATE_TIME_FORMAT = "DD/MM/YYYY hh:mm a";
export const ISO_DATE = "YYYY-MM-DD";

/** DD/MM/YYYY as YYYY-MM-DD; nothing for what is no date. */
export function toIsoDate(shown: string): string {
  const date = dayjs(shown, SHOWN_DATE, true);
  return date.isValid() ? date.format(ISO_DATE) : "";
}

/** The other way round. */
export function toShownDate(iso: string): string {
  const date = dayjs(iso, ISO_DATE, true);
  return date.isValid() ? date.format(SHOWN_DATE) : "";
}

/** Its beginning; a Sunday belongs to the Monday before it. */
export function mondayOf(day: Dayjs): Dayjs {
  return day.subtract((day.day() + 6) % 7, "day").startOf("day");
}
