/*
 * Checks that a point in time gives the same date and time of day whether it comes as milliseconds
 * or in words.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { dateAndTime, durationText } from "./dateTexts";

// The milliseconds come from a local time, so that row holds in whatever time zone the test runs.
test.each([
  ["milliseconds", dayjs("2023-03-05T14:07").valueOf(), ["05/03/2023", "2:07 pm"]],
  ["words", "05/03/2023 2:07 pm", ["05/03/2023", "2:07 pm"]],
  ["words with capitals", "05/03/2023 02:07 PM", ["05/03/2023", "2:07 pm"]],
  ["midnight", "31/12/2023 12:00 am", ["31/12/2023", "12:00 am"]],
  ["a day that does not exist", "31/02/2023 2:07 pm", undefined],
  ["another order", "2023-03-05 14:07", undefined],
  ["nothing", undefined, undefined],
  ["an empty text", "", undefined],
])("a point in time as %s", (_form, value, shown) => {
  expect(dateAndTime(value)).toEqual(shown);
});

// 119_600 rounds to 120 seconds before it is split, hence no "1 minute 60 seconds".
test.each([
  [125_000, "2 minutes 5 seconds"],
  [60_400, "1 minute"],
  [61_300, "1 minute 1 second"],
  [1000, "1 second"],
  [119_600, "2 minutes"],
  [undefined, ""],
])("%s ms last %j", (milliseconds, shown) => {
  expect(durationText(milliseconds)).toBe(shown);
});
