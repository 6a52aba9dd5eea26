/*
 * Checks the day shown as next against a faked clock on 15 January 2024. One-off reports disappear
 * after 03:00 on their due day, even when due at 22:00; weekly ones keep their date.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import type { ReportDateType } from "../../../common/records/administration/ScheduledReportConfig";
import { persist } from "../../../common/utils/store/persistent";
import { getNextSend } from "./getNextSend";

test.each<[string, ReportDateType, string | undefined, string]>([
  ["02:59", "OneTime", "2024-01-15T22:00", "15/01/2024"],
  ["03:01", "OneTime", "2024-01-15T22:00", "-"],
  ["03:01", "OneTime", "2024-01-16T00:00", "16/01/2024"],
  ["12:00", "Weeks", "2024-01-08T03:00", "08/01/2024"],
  ["12:00", "Weeks", undefined, "-"],
])("at %s a report of kind %s that is due at %s is shown as %s", (time, dateType, nextSend, shown) => {
  vi.useFakeTimers({ now: new Date(`2024-01-15T${time}`) });
  // Registered as a hook so that the real clock returns even when the expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  expect(getNextSend(persist({ dateType, nextSend }))).toBe(shown);
});
