/*
 * Tries the twelve-hour clock at its edges: half minutes are dropped, and 1440 is midnight again.
 */
import { expect, test } from "vitest";
import { formatTimeString } from "./formatTimeString";

test.each([
  [0, "12:00 am"],
  [90.5, "01:30 am"],
  [720, "12:00 pm"],
  [1439, "11:59 pm"],
  [1440, "12:00 am"],
])("%d minutes after midnight it is %s", (minutes, time) => {
  expect(formatTimeString(minutes)).toBe(time);
});
