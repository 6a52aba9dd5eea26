/*
 * Reads each text twice, as one that is still being typed and as a finished one. Where typedDate
 * returns null, the optional call makes it undefined.
 */
import { expect, test } from "vitest";
import { DATE_TIME_FORMAT, ISO_DATE, SHOWN_DATE } from "../times/dates";
import { typedDate } from "./typedDate";

// Single digits get their zero only at the end, so 5/1/2027 is no day before that. "5012027" stays
// unread even then: its digits stand together, and none is alone to be filled up.
test.each<[text: string, typing: string | undefined, finished: string | undefined]>([
  ["15/01/2027", "2027-01-15", "2027-01-15"],
  ["15.01.2027", "2027-01-15", "2027-01-15"],
  ["2027-01-15 ", "2027-01-15", "2027-01-15"],
  ["15012027", "2027-01-15", "2027-01-15"],
  ["20101112", "2010-11-12", "2010-11-12"],
  ["۱۵/۰۱/۲۰۲۷", "2027-01-15", "2027-01-15"],
  ["5/1/2027", undefined, "2027-01-05"],
  ["५.१.२०२७", undefined, "2027-01-05"],
  ["1/01/2027", undefined, "2027-01-01"],
  ["15/01/27", undefined, undefined],
  ["5/1/27", undefined, undefined],
  ["5012027", undefined, undefined],
  ["31/02/2027", undefined, undefined],
  ["15/01", undefined, undefined],
  ["", undefined, undefined],
])("%j is the day %s while it is typed, and %s then", (text, typing, finished) => {
  // The order of day and month comes from the text and not from the format, so both must give the
  // same day.
  for (const format of [SHOWN_DATE, ISO_DATE]) {
    expect(typedDate(text, format)?.format(ISO_DATE)).toBe(typing);
    expect(typedDate(text, format, true)?.format(ISO_DATE)).toBe(finished);
  }
});

// A day alone is accepted only when finished, and then means midnight.
test.each([
  ["15/01/2027 02:30 PM", "15/01/2027 02:30 pm", "15/01/2027 02:30 pm"],
  ["5/1/2027 2:30 pm", undefined, "05/01/2027 02:30 pm"],
  ["15/01/2027", undefined, "15/01/2027 12:00 am"],
  ["15/01/2027 14", undefined, undefined],
])("where a time is asked for, %j is %s while it is typed, and %s then", (text, typing, finished) => {
  expect(typedDate(text, DATE_TIME_FORMAT)?.format(DATE_TIME_FORMAT)).toBe(typing);
  expect(typedDate(text, DATE_TIME_FORMAT, true)?.format(DATE_TIME_FORMAT)).toBe(finished);
});
