/*
 * Runs isComparable on shown dates: whole months, Monday-to-Sunday weeks and single days pass,
 * while periods that mix a month's boundary with a week's fail.
 */
import { expect, test } from "vitest";
import { isComparable } from "./isComparable";

test.each([
  ["whole months", "01/03/2026", "31/05/2026", true],
  ["a leap year's February", "01/02/2024", "29/02/2024", true],
  ["Monday to Sunday", "02/03/2026", "15/03/2026", true],
  ["one day", "10/03/2026", "10/03/2026", true],
  ["Monday to the end of a month", "02/03/2026", "31/03/2026", false],
  ["Sunday to Sunday", "01/03/2026", "08/03/2026", false],
])("%s", (_what, start, end, expected) => {
  expect(isComparable({ start, end })).toBe(expected);
});
