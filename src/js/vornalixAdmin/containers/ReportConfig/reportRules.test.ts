/*
 * Checks the rules of the report form as two tables. In the first, each row hands marksAfter a
 * report, one edit and the marks that stood before it, and compares the marks that come out. In
 * the second, canSave judges reports with different recipients, once without marks and once with
 * one. Nothing is rendered and the rows share only constants, so a row can be added without
 * touching the others.
 */
import { expect, test } from "vitest";
import type { ScheduledReportConfig } from "../../../common/records/administration/ScheduledReportConfig";
import { canSave, marksAfter, UNMARKED } from "./reportRules";

const COUNT = { cadence: true, dateRange: false };
const PERIOD = { cadence: false, dateRange: true };
const BOTH = { cadence: true, dateRange: true };

/**
 * The third item is what is expected. The fourth is what was marked before the edit; a row without
 * it starts from UNMARKED.
 */
type Case = [report: ScheduledReportConfig, edit: ScheduledReportConfig, marks: typeof BOTH, before?: typeof BOTH];

// A daily report's longest period hangs on its count: "200" is over 90 with a count of 1, but
// within 365 with "2". An empty count reads as NaN, which fails every comparison, so it marks both
// fields. 2024 is a leap year, so 01/01/2024 to 01/01/2025 is just the 366 days allowed.
test.each<Case>([
  [{ dateType: "Days", cadence: 1 }, { cadence: "90" }, UNMARKED],
  [{ dateType: "Days", cadence: 1 }, { cadence: "91" }, COUNT],
  [{ dateType: "Weeks", cadence: 1 }, { cadence: "52" }, UNMARKED],
  [{ dateType: "Weeks", cadence: 1 }, { cadence: "53" }, COUNT],
  [{ dateType: "Months", cadence: 1 }, { cadence: "13" }, COUNT],
  [{ dateType: "Months", cadence: 1 }, { cadence: "3 or so" }, UNMARKED],
  [{ dateType: "Months", cadence: 1 }, { cadence: "" }, COUNT],
  [{ dateType: "Weeks", cadence: 1 }, { cadence: "-2" }, COUNT],
  // Nobody has to know the period before the count.
  [{ dateType: "Days", cadence: 1 }, { cadence: "2" }, UNMARKED],
  [{ dateType: "Days", cadence: 1 }, { dateRange: "90" }, UNMARKED],
  [{ dateType: "Days", cadence: 1 }, { dateRange: "200" }, PERIOD],
  [{ dateType: "Days", cadence: 1, dateRange: "200" }, { cadence: "2" }, UNMARKED, PERIOD],
  [{ dateType: "Days", cadence: "2", dateRange: "200" }, { cadence: "1" }, PERIOD],
  [{ dateType: "Days", cadence: "2", dateRange: "200" }, { cadence: "" }, BOTH],
  [{ dateType: "Days", cadence: "2" }, { dateRange: "366" }, PERIOD],
  [{ dateType: "Days", cadence: "2" }, { dateRange: "0" }, PERIOD],
  [{ dateType: "Weeks", cadence: 1 }, { dateRange: "52" }, UNMARKED],
  [{ dateType: "Weeks", cadence: 1 }, { dateRange: "53" }, PERIOD],
  [{ dateType: "Months", cadence: 1 }, { dateRange: "13" }, PERIOD],
  // The form's own choices are no typed numbers, and another count is no other period.
  [{ dateType: "Weeks", cadence: 1, dateRange: "53" }, { dateRange: -1 }, PERIOD, PERIOD],
  [{ dateType: "Weeks", cadence: 1, dateRange: "53" }, { cadence: "2" }, PERIOD, PERIOD],
  [{ dateType: "OneTime", fromDate: "01/01/2024" }, { toDate: "01/01/2025" }, UNMARKED],
  [{ dateType: "OneTime", fromDate: "01/01/2024" }, { toDate: "02/01/2025" }, PERIOD],
  [{ dateType: "OneTime", toDate: "01/01/2024" }, { fromDate: "02/01/2024" }, PERIOD],
  [{ dateType: "OneTime", fromDate: "01/01/2024" }, { toDate: null }, PERIOD, PERIOD],
  [{ dateType: "Weeks", cadence: "53" }, { dateType: "Days", cadence: 1, dateRange: null }, UNMARKED, BOTH],
])("over %j the edit %j marks %j", (report, edit, marks, before = UNMARKED) => {
  expect(marksAfter(before, report, edit)).toEqual(marks);
});

// By email, one empty address among good ones is enough to refuse. By MESH, a null list passes and
// confirmEmail decides.
test.each<[report: ScheduledReportConfig, isReady: boolean]>([
  [{}, true],
  [{ communicationMethod: "Email", emails: ["ann@nhs.net", ""] }, false],
  [{ communicationMethod: "Email", emails: ["ann@nhs.net"] }, true],
  [{ communicationMethod: "MESH", emails: null }, false],
  [{ communicationMethod: "MESH", emails: null, confirmEmail: "ann@nhs.net" }, true],
])("%j can be saved: %j", (report, isReady) => {
  expect(canSave(report, UNMARKED)).toBe(isReady);
  // A single mark blocks saving, even for a report that is otherwise ready.
  expect(canSave(report, PERIOD)).toBe(false);
});
