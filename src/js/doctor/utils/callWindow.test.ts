/*
 * Checks each period's window against a fixed clock, and that unknown names are refused.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { callWindow } from "./callWindow";

beforeEach(() => {
  // A Tuesday.
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 15, 30) });
  // Vitest runs the returned function after each test.
  return () => void vi.useRealTimers();
});

test.each([
  ["today", "2024-03-05-0000", "2024-03-05-2359", false],
  ["yesterday", "2024-03-04-0000", "2024-03-05-0000", false],
  ["thisweek", "2024-03-03-0000", "2024-03-09-2359", false],
  ["lastweek", "2024-02-25-0000", "2024-03-03-0000", false],
  ["past", null, "2024-02-25-0000", false],
  ["inprogress", null, "2024-03-09-2359", true],
])("%s", (period, from, to, inProgress) => {
  expect(callWindow(period)).toEqual({ from, to, inProgress });
});

// "constructor" is inherited by every plain object, so a simple look-up would find something under
// it.
test.each(["", "tomorrow", "constructor"])("%j is no period", (period) => {
  expect(() => callWindow(period)).toThrow("unknown time period");
});
