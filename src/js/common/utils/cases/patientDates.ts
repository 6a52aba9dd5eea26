import dayjs, { type Dayjs } from "dayjs";
import { ISO_DATE, SHOWN_DATE } from "../times/dates";

type Text = string | null | undefined;

const ISO = /\d{4}-\d{2}-\d{2}/;
const SHOWN = /(\d{1,2})\D+(\d{1,2})\D+(\d{4})/;

const isMasked = (text: string): boolean => text.includes("*");

/** Records spell a date in several ways; null for what is no date, and for one whose digits are hidden. */
function readDate(text: string): Dayjs | null {
  if (isMasked(text)) return null;
  const iso = ISO.exec(text)?.[0];
  const [, day = "", month = "", year] = SHOWN.exec(text) ?? [];
  const date = iso
    ? dayjs(iso, ISO_DATE, true)
    : dayjs(`${day.padStart(2, "0")}/${month.padStart(2, "0")}/${year}`, SHOWN_DATE, true);
  return date.isValid() ? date : null;
}

/** YYYY-MM-DD, as new records are sent. */
export function isoDateOfBirth(dateOfBirth: Text): string {
  return readDate(dateOfBirth ?? "")?.format(ISO_DATE) ?? "";
}

/** 05 Mar 1975 */
export function dateOfBirthLabel(dateOfBirth: Text): string {
  if (!dateOfBirth) return "-";
  return readDate(dateOfBirth)?.format("DD MMM YYYY") ?? (isMasked(dateOfBirth) ? "** *** ****" : "-");
}

/** As exact as the age matters: 44y, 14y 5m, 14m 15d, 5w 2d, 27d. */
export function age(dateOfBirth: Text, at?: Text): string {
  if (!dateOfBirth) return "n/a";
  const birth = readDate(dateOfBirth);
  const day = at ? readDate(at) : dayjs().startOf("day");
  if (!birth || !day) return isMasked(dateOfBirth) ? "*yr" : "-";

  const months = day.diff(birth, "month");
  const years = Math.trunc(months / 12);
  const days = day.diff(birth, "day");
  if (years >= 18) return `${years}y`;
  if (years >= 2) return inParts([years, "y"], [months % 12, "m"]);
  if (years === 1) return inParts([months, "m"], [day.diff(birth.add(months, "month"), "day"), "d"]);
  if (days >= 28) return inParts([Math.trunc(days / 7), "w"], [days % 7, "d"]);
  return `${days}d`;
}

function inParts(...parts: [count: number, unit: string][]): string {
  return parts
    .filter(([count]) => count > 0)
    .map(([count, unit]) => count + unit)
    .join(" ");
}

/** 44yr, or 7mth in the first year. */
export function ageLabel(dateOfBirth: Text): string {
  if (!dateOfBirth) return "-";
  const birth = readDate(dateOfBirth);
  if (!birth) return "*yr";
  const months = dayjs().diff(birth, "month");
  return months >= 12 ? `${Math.trunc(months / 12)}yr` : `${months}mth`;
}

/** Not 18 yet. */
export function isMinor(dateOfBirth: Text): boolean {
  return readDate(dateOfBirth ?? "")?.isAfter(dayjs().subtract(18, "year"), "day") ?? false;
}
