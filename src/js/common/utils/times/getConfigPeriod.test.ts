/*
 * Checks the first and last day of a report for each kind of range, with the clock set to the day
 * of sending. A range of -1 or 0 means whole or current weeks and months, other numbers count back
 * from today, and null counts as 0.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { ScheduledReportConfig } from "../../records/administration/ScheduledReportConfig";
import { persist } from "../store/persistent";
import { getConfigPeriod } from "./getConfigPeriod";

afterEach(() => void vi.useRealTimers());

// 14 January 2024 is a Sunday, so its week began on the 8th and the previous one ended on the 7th.
test.each<[ScheduledReportConfig["dateType"], ScheduledReportConfig["dateRange"], today: string, period: string]>([
  ["Weeks", -1, "2024-01-15", "08/01/2024 14/01/2024"],
  ["Weeks", -1, "2024-01-14", "01/01/2024 07/01/2024"],
  ["Weeks", 0, "2024-01-14", "08/01/2024 14/01/2024"],
  ["Weeks", "2", "2024-01-10", "27/12/2023 10/01/2024"],
  ["Months", -1, "2024-03-31", "01/02/2024 29/02/2024"],
  ["Months", 0, "2024-03-31", "01/03/2024 31/03/2024"],
  ["Months", "1", "2024-03-31", "29/02/2024 31/03/2024"],
  ["Days", "7", "2024-01-10", "03/01/2024 10/01/2024"],
  ["Days", null, "2024-01-10", "10/01/2024 10/01/2024"],
  ["OneTime", null, "2024-01-10", "05/06/2023 30/06/2023"],
])("%s, range %s, sent on %s: %s", (dateType, dateRange, today, period) => {
  vi.useFakeTimers({ now: new Date(`${today}T23:30:00`) });
  const report = { dateType, dateRange, fromDate: "05/06/2023", toDate: "30/06/2023" };
  expect(getConfigPeriod(persist<ScheduledReportConfig>(report)).join(" ")).toBe(period);
});
