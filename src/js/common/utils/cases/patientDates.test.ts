/*
 * Checks how dates of birth in several spellings, masked or unreadable, become labels and ages,
 * first against given days and then against a faked today.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { age, ageLabel, dateOfBirthLabel, isMinor } from "./patientDates";

// Parsing is strict, so 31 February is refused instead of rolling into March. One hidden digit
// masks the whole date.
test.each([
  ["1975-03-05", "05 Mar 1975"],
  ["1975-03-05T00:00:00Z", "05 Mar 1975"],
  ["05/03/1975", "05 Mar 1975"],
  ["5.3.1975", "05 Mar 1975"],
  ["31/02/1975", "-"],
  ["1975-02-31", "-"],
  ["someday", "-"],
  ["**/**/****", "** *** ****"],
  ["1*/03/1975", "** *** ****"],
  ["", "-"],
])("%s is shown as %s", (dateOfBirth, label) => {
  expect(dateOfBirthLabel(dateOfBirth)).toBe(label);
});

// The units change at 28 days, one year, two years and 18 years. From 10/01/2023 to 25/03/2024, 14
// months reach 10 March and 15 days remain; parts that are 0 are left out.
test.each([
  ["01/06/1980", "31/05/2024", "43y"],
  ["01/06/1980", "01/06/2024", "44y"],
  ["15/01/2010", "20/06/2024", "14y 5m"],
  ["20/06/2010", "20/06/2024", "14y"],
  ["20/06/2006", "19/06/2024", "17y 11m"],
  ["20/06/2006", "20/06/2024", "18y"],
  ["15/05/2022", "14/07/2024", "2y 1m"],
  ["10/03/2020", "09/03/2022", "23m 27d"],
  ["10/03/2020", "10/03/2022", "2y"],
  ["10/01/2023", "25/03/2024", "14m 15d"],
  ["10/03/2023", "10/03/2024", "12m"],
  ["01/01/2024", "07/02/2024", "5w 2d"],
  ["01/01/2024", "05/02/2024", "5w"],
  ["01/01/2024", "29/01/2024", "4w"],
  ["01/01/2024", "28/01/2024", "27d"],
  ["01/01/2024", "01/01/2024", "0d"],
  ["10/01/2024", "07/01/2024", "-3d"],
  ["2010-01-15", "2024-06-20", "14y 5m"],
  ["**/**/****", "20/06/2024", "*yr"],
  ["31/02/2010", "20/06/2024", "-"],
  ["", "20/06/2024", "n/a"],
])("born %s, on %s: %s", (dateOfBirth, at, expected) => {
  expect(age(dateOfBirth, at)).toBe(expected);
});

describe("today", () => {
  beforeEach(() => {
    // Months count from 0, so this is 20 June 2024, late in the evening: the hour must not alter
    // an age.
    vi.useFakeTimers({ now: new Date(2024, 5, 20, 23, 30) });
  });
  afterEach(() => {
    vi.useRealTimers();
  });

  test.each([
    ["20/06/1980", "44y", "44yr"],
    ["21/06/1980", "43y", "43yr"],
    ["20/11/2023", "30w 3d", "7mth"],
    ["20/06/2024", "0d", "0mth"],
    ["**/**/****", "*yr", "*yr"],
    ["someday", "-", "*yr"],
    ["", "n/a", "-"],
  ])("born %s: %s, in short %s", (dateOfBirth, long, short) => {
    expect(age(dateOfBirth)).toBe(long);
    expect(ageLabel(dateOfBirth)).toBe(short);
  });
  test("one is a minor until the eighteenth birthday", () => {
    // Whoever turns 18 today is no minor any more, nor is one without a date.
    expect(["21/06/2006", "20/06/2006", ""].map(isMinor)).toEqual([true, false, false]);
  });
});
