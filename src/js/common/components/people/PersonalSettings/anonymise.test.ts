/*
 * Checks how much of a phone number stays readable at both ends, by length.
 */
import { expect, test } from "vitest";
import { anonymise } from "./anonymise";

test.each([
  ["07700900123", "07*******23"],
  ["+447700900123", "+44*******123"],
  ["999", "9*9"],
  [null, ""],
])("%s is shown as %s", (number, shown) => {
  expect(anonymise(number)).toBe(shown);
});
