/*
 * Checks that a number gets hyphens only if it is valid, and that other text comes back unchanged.
 */
import { expect, test } from "vitest";
import { formatNHSNumber } from "./formatNHSNumber";
import { validateNHSNumber } from "./validateNHSNumber";

// The first nine digits are weighted 10 down to 2: 943476587 gives 308, a multiple of 11, hence
// the check value 11. A full-width ９ counts as no digit.
test.each([
  { text: "9434765919", valid: true, shown: "943-476-5919" },
  { text: "9434765870", valid: true, shown: "943-476-5870", why: "a check value of 11 counts as 0" },
  { text: "9434765918", valid: false, shown: "9434765918", why: "the wrong check digit" },
  { text: "1234567890", valid: false, shown: "1234567890", why: "a check value of 10 has no digit" },
  { text: "943-476-5919", valid: false, shown: "943-476-5919" },
  { text: "943476591", valid: false, shown: "943476591" },
  { text: "94347659190", valid: false, shown: "94347659190" },
  { text: "943476591９", valid: false, shown: "943476591９" },
  { text: undefined, valid: false, shown: "" },
])("$text is shown as $shown", ({ text, valid, shown }) => {
  expect(validateNHSNumber(text)).toBe(valid);
  expect(formatNHSNumber(text)).toBe(shown);
});
