/*
 * Checks the two steps behind a day's strip in the month: which span of minutes it stands for, and
 * which parts of that span are marked.
 */
import { expect, test } from "vitest";
import type { RosterBar } from "../../../../common/records/services/RosterEntry";
import type { WorkingTime } from "../../../../common/records/services/WorkingTime";
import { marksIn, workingSpan } from "./occupancy";

const slot = (day: string, workingHourFromMins: number, workingHourToMins: number) => ({
  day,
  workingHourFromMins,
  workingHourToMins,
});
const bar = (fromMins: number, toMins: number, fields: Partial<RosterBar> = {}): RosterBar => ({
  id: fromMins,
  fromMins,
  toMins,
  from: "",
  to: "",
  pause: false,
  isLongPause: false,
  ...fields,
});

const MONDAY = "04/03/2024";
const SUNDAY = "10/03/2024";
/**
 * The later slot stands first on purpose: sorted, Tuesday runs from 480 to 1020. Wednesday's
 * longer hours must not widen that.
 */
const USUAL = [slot("Tues", 780, 1020), slot("Tues", 480, 720), slot("Weds", 0, 1439)];

test.each<[string, WorkingTime, string, number, number]>([
  ["the day's own hours", { dayWorkingHours: [slot("Mon", 540, 720)], workingHours: USUAL }, MONDAY, 540, 720],
  ["those of the first weekday that has any", { workingHours: USUAL }, SUNDAY, 480, 1020],
  ["the one slot of an older record", { workingHourFromMins: 600, workingHourToMins: 900 }, MONDAY, 600, 900],
])("a day's strip spans %s", (_what, hours, date, from, to) => {
  expect(workingSpan(hours, date)).toEqual({ from, to });
});

test("a strip marks the times on duty that it spans, without the pauses", () => {
  // The span is 180 minutes long. 630 lies at 90 / 180 = 0.5, and 585 at 45 / 180 = 0.25; the
  // third bar shrinks to nothing at the end, and the fourth is a pause.
  const bars = [bar(630, 720), bar(0, 585), bar(720, 800), bar(600, 660, { pause: true })];
  expect(marksIn({ from: 540, to: 720 }, bars)).toEqual([
    { from: 0.5, to: 1 },
    { from: 0, to: 0.25 },
  ]);
  // A span without length divides by zero, and no mark then passes the check that from is less
  // than to.
  expect(marksIn({ from: 0, to: 0 }, bars)).toEqual([]);
});
