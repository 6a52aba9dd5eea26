/*
 * Checks the arithmetic of the time bars without rendering anything. Tables give times as clock
 * text, helpers turn them into minutes after midnight and back, and the results are compared as
 * text again. The cases cover dragging and pulling a slot, placing a new one, what can still be
 * changed at a given moment, and cutting the range into cells.
 */
import { expect, test } from "vitest";
import { cellsOf, type Grip, newSlotAt, placeOf, type SlotTimes, stateOf, timesAfter } from "./geometry";

const at = (time: string): number => {
  const [hours, minutes] = time.split(":").map(Number);
  return (hours ?? 0) * 60 + (minutes ?? 0);
};
/**
 * Hours are not padded, so 540 gives "9:00" and not "09:00"; expected texts have to be written
 * that way.
 */
const clock = (minutes: number): string => `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, "0")}`;

const RANGE = { from: at("7:00"), to: at("19:00") };

const slotOf = (times: string): SlotTimes => {
  const [from = "", to = ""] = times.split("-");
  return { startTime: at(from), endTime: at(to) };
};

// Starts snap to the nearest quarter: 9:00 moved by 7 is 547, which goes back to 540 and counts as
// no change, while 548 goes on to 555, or 9:15. Pulling one end leaves at least a quarter, so
// 9:05-9:35 can start no later than 9:20.
test.each<[string, Grip, by: number, saved: string | null]>([
  ["9:00-10:00", "whole", 0, null],
  ["9:00-10:00", "whole", 7, null],
  ["9:00-10:00", "whole", 8, "9:15-10:15"],
  ["9:00-10:00", "whole", -127, "7:00-8:00"],
  ["9:00-10:00", "whole", 900, "18:00-19:00"],
  // Lengths that are no quarters stay as they are.
  ["9:05-9:35", "whole", 60, "10:00-10:30"],
  ["18:30-18:59", "whole", 40, null],
  ["9:00-10:00", "start", -20, "8:45-10:00"],
  ["9:05-9:35", "start", 300, "9:20-9:35"],
  ["9:00-10:00", "start", -900, "7:00-10:00"],
  ["9:00-10:00", "end", 300, "9:00-15:00"],
  ["9:05-9:35", "end", -300, "9:05-9:20"],
  ["18:30-18:59", "end", 10, "18:30-19:00"],
  ["18:50-18:59", "end", -30, null],
  // What lies outside the shown hours is neither cut nor pushed further out.
  ["6:00-20:00", "whole", 60, null],
  ["6:00-20:00", "whole", -60, null],
  ["6:00-9:00", "whole", 60, "7:00-10:00"],
  ["6:00-9:00", "end", 60, "6:00-10:00"],
  ["6:00-9:00", "start", -60, null],
  ["6:00-9:00", "start", 60, "8:00-9:00"],
  ["17:00-20:00", "end", 60, null],
  ["17:00-20:00", "end", -60, "17:00-18:00"],
])("%s, %s moved by %i minutes: %s", (times, grip, by, saved) => {
  const moved = timesAfter(slotOf(times), grip, by, RANGE);
  // A null result passes through the && and is compared as it is.
  expect(moved && `${clock(moved.startTime)}-${clock(moved.endTime)}`).toBe(saved);
});

// The range has 720 minutes, so 0.183 lies at 551.76: steps of 5 give 9:10, steps of 15 give 9:15.
// At the very end the start is held one step before 19:00, and the end one minute before it.
test.each([
  ["in the morning", 2 / 12, 5, RANGE, "9:00-10:00"],
  ["between two steps", 0.183, 5, RANGE, "9:10-10:10"],
  ["between two wider steps", 0.183, 15, RANGE, "9:15-10:15"],
  ["shortly before the end", 11.5 / 12, 15, RANGE, "18:30-18:59"],
  ["at the very end", 1, 15, RANGE, "18:45-18:59"],
  ["before midnight", 1, 5, { from: 0, to: at("24:00") }, "23:55-23:59"],
])("a new slot %s", (_where, fraction, step, range, expected) => {
  const { startTime, endTime } = newSlotAt(fraction, step, range);
  expect(`${clock(startTime)}-${clock(endTime)}`).toBe(expected);
});

// Both comparisons are strict: a slot that starts at noon exactly has neither started nor a start
// that can be moved. The marks come in the order of the keys in the result.
test.each([
  ["2024-06-30", "13:00-14:00", "started"],
  ["2024-07-01", "9:00-10:00", "started"],
  ["2024-07-01", "11:00-13:00", "started endMovable active"],
  ["2024-07-01", "12:00-13:00", "endMovable active"],
  ["2024-07-01", "12:01-13:00", "startMovable endMovable active"],
  ["2024-07-02", "9:00-10:00", "startMovable endMovable active"],
])("at noon on 1 July, a slot from %s, %s is %s", (day, times, expected) => {
  const state = stateOf(day, slotOf(times), { today: "2024-07-01", minutes: at("12:00") });
  const marks = Object.entries(state).filter(([, holds]) => holds);
  expect(marks.map(([name]) => name).join(" ")).toBe(expected);
});

test("hours keep their places when the range begins between them", () => {
  const range = { from: at("7:30"), to: at("9:00") };
  const hours = cellsOf(range, 60);
  expect(hours.map(({ from, to }) => `${clock(from)}-${clock(to)}`)).toEqual(["7:30-8:00", "8:00-9:00"]);
  // 8:00 lies 30 of 90 minutes along, which is 33 percent; times outside the range are held at 0
  // and 100.
  expect([at("6:00"), at("8:00"), at("12:00")].map((time) => Math.round(placeOf(time, range)))).toEqual([0, 33, 100]);
});
