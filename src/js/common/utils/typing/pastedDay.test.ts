/*
 * Gives pastedDay plain objects that hold just an inputType and data, which is all it reads of an
 * event, and compares its day as an ISO date; null means that no day could be read from the text.
 */
import { expect, test } from "vitest";
import { ISO_DATE } from "../times/dates";
import { pastedDay } from "./pastedDay";

const dayAfter = (inputType: string, data: string) =>
  pastedDay({ inputType, data } as InputEvent)?.format(ISO_DATE) ?? null;

test.each([
  ["12-Apr-1951", "1951-04-12"],
  ["12 April 1951", "1951-04-12"],
  ["1-SEP-1979", "1979-09-01"],
  ["1951-04-12", "1951-04-12"],
  ["1/4/1979", "1979-04-01"],
  [" 12.04.1951\r\n", "1951-04-12"],
  ["31 Feb 1951", null],
  ["12-Apr-51", null],
  ["12/04/1951 - 15/04/1951", null],
  ["943 476 5919", null],
  ["12", null],
  ["", null],
])("%j, pasted, is the day %s", (text, day) => {
  expect(dayAfter("insertFromPaste", text)).toBe(day);
});

test("a text that is typed is not read", () => {
  expect(dayAfter("insertText", "1/4/1979")).toBeNull();
});
