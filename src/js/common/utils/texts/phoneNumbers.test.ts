/*
 * Fixes by example how telephone numbers are cleaned, judged and shown. The checks differ in what
 * they accept, so a number that passes one may fail another.
 */
import { expect, test } from "vitest";
import {
  cleanNumber,
  formatPhoneNumber,
  mobileAndLandlinePhoneValid,
  mobilePhoneValid,
  telephoneValid,
} from "./phoneNumbers";

// Eleven or twelve digits pass as a mobile, ten do not. The +44 form fails here, although
// cleanNumber would turn it into 07700900123.
test.each([
  { number: "07700 900 123", mobile: true, any: true },
  { number: "077009001234", mobile: true, any: true },
  { number: "020 7946 0123", mobile: false, any: true },
  { number: "+447700900123", mobile: false, any: false },
  { number: "0770090012", mobile: false, any: false },
  { number: "dr@sip:desk.test", mobile: true, any: true },
  { number: "", mobile: false, any: false },
  { number: null, mobile: false, any: false },
])("$number: mobile $mobile, mobile or landline $any", ({ number, mobile, any }) => {
  expect(mobilePhoneValid(number)).toBe(mobile);
  expect(mobileAndLandlinePhoneValid(number)).toBe(any);
});

// The prefix 44 becomes 0 in 447700900556, but the shorter 44770090055 keeps it. A sip address is
// left alone, hyphen included.
test.each([
  ["07 700 900 5__", "077009005"],
  ["07700-900-556", "07700900556"],
  ["+44 7700 900556", "07700900556"],
  ["0044 (0)7700 900 556", "07700900556"],
  ["447700900556", "07700900556"],
  ["44 770 090 055", "44770090055"],
  ["sip:10-20@desk.test", "sip:10-20@desk.test"],
  [null, ""],
])("%s is judged as %s", (number, cleaned) => {
  expect(cleanNumber(number)).toBe(cleaned);
});

// The last six digits form two groups of three and the rest goes in front; six digits or fewer
// stay together.
test.each([
  ["02079460123", "02079 460 123"],
  ["1234567", "1 234 567"],
  ["123456", "123456"],
  ["", ""],
  [undefined, undefined],
])("%s is shown as %s", (number, shown) => {
  expect(formatPhoneNumber(number)).toBe(shown);
});

// Blanks are judged as written: a doubled one after +44 fails. Twelve digits pass with 01234 but
// not with 07234.
test.each([
  ["020 7946 0123", true],
  ["+44 20 7946 0123", true],
  ["(01234) 567 890", true],
  ["01234 567 8901", true],
  ["07700 900 123", true],
  ["02079460123 x123", true],
  ["02079460123-ext.1234", true],
  ["07234 567 8901", false],
  ["01234 5678", false],
  ["020-7946-0123", false],
  ["+44  20 7946 0123", false],
  ["020 7946 0123 ext 123", false],
  ["020 7946 0123 or 0124", false],
  ["", false],
])("as a telephone number, %s is valid: %s", (number, isValid) => {
  expect(telephoneValid(number)).toBe(isValid);
});
