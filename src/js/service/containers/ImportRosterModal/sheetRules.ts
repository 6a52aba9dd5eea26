import type { RosterSheet } from "../../../common/records/services/RosterSheet";
import type { ServiceRecord, ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { isSameName } from "../../../common/utils/texts/searchText";
import { ISO_DATE, toIsoDate } from "../../../common/utils/times/dates";
import { timeOfDay } from "../../../common/utils/times/timeOfDay";
import { ukTime } from "../../../common/utils/times/ukTime";

/** What a sheet is held against. */
export type RosteredService = Pick<ServiceRecord, "specialists" | "nonWorkingDays">;

/** Where the date stands in a row, and where the names. */
export type Columns = { date: number; roster: number[] };

/** Two people on one shift have two columns with the same heading. */
export function columnsOf(header: string[], dateColumn: string | null, rosterColumns: string[]): Columns | null {
  if (dateColumn === null || rosterColumns.length === 0) return null;
  const all = [...header.keys()];
  return {
    date: header.indexOf(dateColumn),
    roster: rosterColumns.flatMap((heading) => all.filter((column) => header[column] === heading)),
  };
}

/* Each check tells what is wrong, or nothing. */

export function checkRosterSheet([header = [], ...rows]: string[][]): string | undefined {
  if (rows.length === 0) {
    return "There are insufficient data extracted from the uploaded spreadsheet. Please check the spreadsheet format.";
  }
  if (header.length < 2) {
    return "There are insufficient header information extracted from the uploaded spreadsheet. Please check the spreadsheet format.";
  }
  if (hasOtherDates(header, rows)) {
    return "There are several columns with dates. Please put the months below each other.";
  }
  return undefined;
}

/** Of months side by side all names would go to the first one's dates. */
function hasOtherDates(header: string[], rows: string[][]): boolean {
  const [first = 0, ...others] = [...header.keys()].filter((column) => isSameName(header[column], "date"));
  return rows.some((row) => {
    const date = toIsoDate(row[first] ?? "");
    const added = others.map((column) => (row[column] ?? "").trim()).filter((text) => /\d/.test(text));
    return date && added.some((text) => (toIsoDate(text) || text) !== date);
  });
}

/** Word processors make a longer one of it. */
const DASH = /[-–—]/;

/** 17:00, 5 pm */
const CLOCK_TIME = /\d\s*(:\d\d|[ap]\.?m\b)/i;

/** 1700-2200hrs, 9 to 5 or late 13-21, but neither wards 10-12 nor 24/7. */
const HOURS =
  /((^|early |late |morning |afternoon |evening |night )\d{1,2}|\d[.\d][0-5][05])\s*(h\w*)?\s*([-–—]|to|till|until)\s*\d/i;

/** On call 17-22 or evening (17-22), but neither on call 24-7 nor on call 6-12 July. */
const SHIFT =
  /(call|early|late|morning|afternoon|evening|night)\s*\(?(?!24)\d{1,2}\s*([-–—]|to|till|until)\s*\d{1,2}\s*(\)|$)/i;

/** Spreadsheets make one of "8-12". */
const DATE = /^\d+([-/])\d+\1\d/;

/** Two shifts are told apart by their times; a single column may be called anything but times that can't be read. */
export function validateRosterHeader(headings: string[]): string | undefined {
  const checked = headings.length > 1 ? headings : headings.filter(hasUnreadTimes);
  return checked.map(faultOfSpan).find(Boolean);
}

function hasUnreadTimes(heading: string): boolean {
  const text = heading.trim();
  const { timeFrom, timeTo } = parseRosterTimeSpan(text);
  if (!timeFrom || !timeTo) return [CLOCK_TIME, HOURS, SHIFT, DATE].some((times) => times.test(text));
  // 9:00-5:00 and 12:00-5:00 are meant to end in the afternoon, but 12:00-0:00 at midnight.
  return timeFrom < "13:00" && timeTo < timeFrom && /[-–—]\s*[1-9]\D*\d\d$/.test(text);
}

function faultOfSpan(heading: string): string | undefined {
  if (!heading) return "Header () must be formatted as a time span (HH:mm - HH:mm).";
  const text = heading.trim();
  const [from = "", to, ...rest] = text.split(DASH);
  if (to === undefined || rest.length > 0) return `Time span (${text}) must be in the format of 'HH:mm-HH:mm'.`;
  const [start, end] = [readTime(from), readTime(to)];
  if (!start) return `Start time (${from}) is invalid.`;
  if (!end) return `End time (${to}) is invalid.`;
  if (end < start) return `Start time (${from}) must be strictly before end time (${to}).`;
  return undefined;
}

/** "08:00 am - 13:00 pm" */
export function rosterHeaderLabel(heading: string): string {
  if (faultOfSpan(heading)) return heading.trim() || " - ";
  const { timeFrom, timeTo } = parseRosterTimeSpan(heading);
  return [timeFrom, timeTo].map((time) => timeOfDay(time ?? "", "HH:mm").format("HH:mm a")).join(" - ");
}

type TimeSpan = { timeFrom: string | null; timeTo: string | null };

export function parseRosterTimeSpan(heading: string): TimeSpan {
  const [timeFrom = null, timeTo = null] = heading.split(DASH).map(readTime);
  return timeFrom && timeTo ? { timeFrom, timeTo } : { timeFrom: null, timeTo: null };
}

/** 8:00, 08 : 00, 8.00 and 0800 are the same. The day ends at 23:59. */
function readTime(text: string): string | null {
  const [, hour = "", minute = ""] = /^\s*(\d{1,2})\s*[:.]?\s*(\d{2})\s*$/.exec(text) ?? [];
  const time = `${hour.padStart(2, "0")}:${minute}`;
  if (time === "24:00") return "23:59";
  return timeOfDay(time, "HH:mm").isValid() ? time : null;
}

export function validateRosterRow(
  { specialists = [], nonWorkingDays = [] }: RosteredService,
  row: string[],
  columns: Columns,
  holidays: RosterSheet["availabilityRules"],
): string | undefined {
  const shownDate = row[columns.date] ?? "";
  const date = toIsoDate(shownDate);
  if (!shownDate) return "The date is blank";
  if (!date) return "The date is invalid";
  if (date < ukTime().format(ISO_DATE)) return "The date is in the past";
  for (const column of columns.roster) {
    const name = (row[column] ?? "").trim();
    if (!name) continue;
    const [specialist, ...others] = specialistsNamed(specialists, name);
    if (!specialist) return `No specialist with the surname or full name '${name}' is found.`;
    if (others.length > 0) {
      return isSameName(specialist.fullname, name)
        ? `Several specialists have the full name '${name}'. Please add this duty on the roster itself.`
        : `Several specialists have the surname '${name}'. Please enter the full name in the spreadsheet.`;
    }
    const day = date.replaceAll("-", "/");
    const isAway = holidays[specialist.username]?.some(({ start, end }) => start <= day && day <= end);
    if (isAway) return `${specialist.fullname} is on holiday on that day.`;
  }
  if (nonWorkingDays.some((day) => day.date === date)) return "The date is a non-working day";
  return undefined;
}

/** Nobody where several people have the name: the wrong one would be on call. */
export function findSpecialist(specialists: ServiceUserEntry[] = [], name = ""): ServiceUserEntry | undefined {
  const [specialist, ...others] = specialistsNamed(specialists, name);
  return others.length === 0 ? specialist : undefined;
}

/** Of those who are at work. Full names count only where nobody has the surname. */
function specialistsNamed(specialists: ServiceUserEntry[], name: string): ServiceUserEntry[] {
  if (!name.trim()) return [];
  const present = specialists.filter(({ archived }) => !archived);
  const namesakes = present.filter(({ surname }) => isSameName(surname, name));
  return namesakes.length > 0 ? namesakes : present.filter(({ fullname }) => isSameName(fullname, name));
}

export function resolveRosterName({ specialists }: RosteredService, row: string[], column: number): string {
  return findSpecialist(specialists, row[column])?.fullname ?? (row[column] ?? "").trim();
}
