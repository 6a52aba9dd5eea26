/*
 * Checks the two spellings of an hour around noon and at midnight, where the legend also has to
 * cope with hour 24.
 */
import { expect, test } from "vitest";
import { axisHour, legendHour } from "./hourTexts";

test.each([
  [0, "0 AM", "0am"],
  [11, "11 AM", "11am"],
  [12, "12 PM", "12pm"],
  [13, "1 PM", "1pm"],
])("hour %i", (hour, beside, above) => {
  expect([axisHour(hour), legendHour(hour)]).toEqual([beside, above]);
});

test("a week's hours end at midnight", () => {
  expect(legendHour(24)).toBe("0am");
});
