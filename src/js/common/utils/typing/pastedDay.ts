import dayjs, { type Dayjs } from "dayjs";
import { ISO_DATE } from "../times/dates";

const MONTHS = ["jan", "feb", "mar", "apr", "may", "jun", "jul", "aug", "sep", "oct", "nov", "dec"];

/**
 * The day that an input event has pasted, however another program writes it. What is typed is never read like this:
 * a date that is only half corrected would become another day.
 */
export function pastedDay(event: Event): Dayjs | null {
  const { inputType, data } = event as InputEvent;
  return inputType === "insertFromPaste" ? readDay(data ?? "") : null;
}

/** "12-Apr-1951", "1951-04-12" or "12.4.1951 ". */
function readDay(text: string): Dayjs | null {
  const parts = text.split(/\W+/).filter(Boolean);
  const [year = "", month = "", day = "", ...rest] = parts[0]?.length === 4 ? parts : parts.reverse();
  const named = MONTHS.indexOf(month.slice(0, 3).toLowerCase()) + 1;
  const written = [year, String(named || month).padStart(2, "0"), day.padStart(2, "0")].join("-");
  const date = dayjs(written, ISO_DATE, true);
  return rest.length === 0 && date.isValid() ? date : null;
}
