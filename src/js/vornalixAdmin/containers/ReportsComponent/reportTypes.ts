/*
 * Fixed tables that pair the stored values of a report's settings with the words shown for them.
 * The list of reports looks its cell texts up here and the filters build their choices from the
 * same entries, so a value reads alike in both places. Weekdays count from Monday as 1 to Sunday
 * as 7, unlike `Date.getDay`, where Sunday is 0. The order of the entries is kept when they are
 * turned into choices.
 */
import type { ReportDataType, ReportDateType } from "../../../common/records/administration/ScheduledReportConfig";

/**
 * `value` is what a report stores, so it has to stay as it is when a wording changes. `frequency`
 * is what the list and its filter show: "Weeks" is stored and "Weekly" is read.
 */
type DateTypeEntry = { value: ReportDateType; unit: string; label: string; frequency: string };

/** How often a report is sent: as the form asks it, and as the list tells it. */
export const DATE_TYPE: readonly DateTypeEntry[] = [
  { value: "OneTime", unit: "One time", label: "One time report", frequency: "One-off" },
  { value: "Days", unit: "days", label: "Daily", frequency: "Daily" },
  { value: "Weeks", unit: "weeks", label: "Weeks", frequency: "Weekly" },
  { value: "Months", unit: "months", label: "Months", frequency: "Monthly" },
];

/** The days on which a weekly report can be sent. */
export const WEEKS = [
  { value: 1, label: "Mon" },
  { value: 2, label: "Tues" },
  { value: 3, label: "Weds" },
  { value: 4, label: "Thurs" },
  { value: 5, label: "Fri" },
  { value: 6, label: "Sat" },
  { value: 7, label: "Sun" },
] as const;

/** `disabled`: former reports are listed, new ones are not made. */
type ReportDataTypeEntry = { value: ReportDataType; label: string; tooltip: string; disabled: boolean };

/**
 * Entries with `disabled` set must stay in the table, because the list finds its label here: a
 * report stored as "CasesByPractice" shows "Cases by practice", and without the entry its cell
 * would be empty.
 */
export const REPORT_DATA_TYPE: readonly ReportDataTypeEntry[] = [
  {
    value: "VisitsClicksOnSignposting",
    label: "Visits/clicks on signposting",
    tooltip: "Events where a user has started a case after reviewing a signposting screen",
    disabled: false,
  },
  {
    value: "CompleteIncompleteCases",
    label: "Complete/incomplete cases",
    tooltip: "Case IDs that have been outcomed and cases that are awaiting for the report to be completed",
    disabled: false,
  },
  {
    value: "CallsNotConnectedOnFirstAttempt",
    label: "Calls not connected on first attempt",
    tooltip: "Case IDs of calls not connected the first time and names of all specialists called",
    disabled: false,
  },
  {
    value: "CallsFailed",
    label: "Calls failed",
    tooltip: "Calls where a requestor has made the call but the call has not been answered",
    disabled: false,
  },
  {
    value: "CasesBySpecialist",
    label: "Cases by specialist",
    tooltip:
      "Case IDs that have been outcomed and cases that are awaiting for the report to be completed by specialist",
    disabled: true,
  },
  {
    value: "CasesByPractice",
    label: "Cases by practice",
    tooltip: "Case IDs that have been outcomed and cases that are awaiting for the report to be completed by practice",
    disabled: true,
  },
  {
    value: "UserRating",
    label: "User rating",
    tooltip: "Average ratings from users who have provided a rating (out of 5) for the call once complete",
    disabled: true,
  },
  {
    value: "UserReport",
    label: "User report",
    tooltip: "Lists onboarded users by organisation and role",
    disabled: false,
  },
  {
    value: "CompleteIncompleteCasesByCompletionDate",
    label: "Complete/incomplete cases (completion date) report",
    tooltip: "Complete/incomplete cases by call completion date",
    disabled: false,
  },
];

/**
 * Shown in the tip beside the "Includes PID" heading of the report list.
 */
export const PATIENT_HINT = "Patient Identifiable Information contains the Patient’s NHS number.";
