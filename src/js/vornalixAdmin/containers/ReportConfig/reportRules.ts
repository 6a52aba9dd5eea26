import dayjs from "dayjs";
import type {
  ReportDateType,
  ScheduledReportConfig,
} from "../../../common/records/administration/ScheduledReportConfig";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { validNormalEmail } from "../../../common/utils/validate";

/** The most days, weeks or months between two reports, and in the period that one covers. */
export const MOST: Record<Exclude<ReportDateType, "OneTime">, number> = { Days: 90, Weeks: 52, Months: 12 };

/** A single report's, in days. */
export const LONGEST_PERIOD = 366;

/** What the form marks as wrong: how often the report is sent, and the days that it covers. */
type ScheduleMarks = { cadence: boolean; dateRange: boolean };

export const UNMARKED: ScheduleMarks = { cadence: false, dateRange: false };

/** Only what is sent every day is held to a shorter period. */
export const mostDays = (cadence: ScheduledReportConfig["cadence"]): number => (countIn(cadence) > 1 ? 365 : MOST.Days);

/** The marks after an edit. They are about what is typed: a stored report opens without them. */
export function marksAfter(
  marks: ScheduleMarks,
  report: ScheduledReportConfig,
  edit: Partial<ScheduledReportConfig>,
): ScheduleMarks {
  const { dateType, cadence, dateRange, fromDate, toDate } = { ...report, ...edit };
  if ("dateType" in edit) return UNMARKED;
  if (!dateType) return marks;
  if (dateType === "OneTime") {
    const isChosen = ("fromDate" in edit || "toDate" in edit) && fromDate && toDate;
    return isChosen ? { ...marks, dateRange: !isPeriod(fromDate, toDate) } : marks;
  }
  const isDaily = dateType === "Days";
  if ("cadence" in edit) {
    const days = dateRange ? countIn(dateRange) : 0;
    return {
      cadence: !isWithin(cadence, MOST[dateType]),
      dateRange: isDaily ? !(countIn(cadence) >= 1 && days <= mostDays(cadence)) : marks.dateRange,
    };
  }
  // A number is one of the form's own choices.
  if (typeof edit.dateRange !== "string") return marks;
  const isRange = isDaily
    ? countIn(cadence) >= 1 && isWithin(dateRange, mostDays(cadence))
    : isWithin(dateRange, MOST[dateType]);
  return { ...marks, dateRange: !isRange };
}

/** An address that is still empty is marked, too. */
export const hasEmailError = (address: string | null | undefined): boolean => !validNormalEmail(address);

/** Whether the form lets the report be saved; all the rest is judged by the server. */
export function canSave(
  { communicationMethod, emails, confirmEmail }: ScheduledReportConfig,
  marks: ScheduleMarks,
): boolean {
  const isConfirmed = !communicationMethod || communicationMethod === "Email" || !hasEmailError(confirmEmail);
  return !marks.cadence && !marks.dateRange && !emails?.some(hasEmailError) && isConfirmed;
}

/** The whole number with which a text begins. */
const countIn = (typed: string | number | null | undefined): number => Number(/^\d+/.exec(String(typed))?.[0]);

function isWithin(typed: string | number | null | undefined, most: number): boolean {
  const count = countIn(typed);
  return count >= 1 && count <= most;
}

function isPeriod(from: string, to: string): boolean {
  const days = dayjs(to, SHOWN_DATE, true).diff(dayjs(from, SHOWN_DATE, true), "day");
  return days >= 0 && days <= LONGEST_PERIOD;
}
