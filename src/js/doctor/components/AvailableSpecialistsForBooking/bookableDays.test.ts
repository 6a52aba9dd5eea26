/*
 * Two pure functions are checked against fixed dates: which 21 days are offered from a given
 * today, and which minute ranges remain bookable on one day. The second table feeds loose hours
 * through filtering and merging and compares the resulting pairs. It also holds that the caller's
 * entries come back unchanged.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { bookableTimes, shownDays } from "./bookableDays";

const ISO = "YYYY-MM-DD";

test.each([
  ["Wednesday", "2026-03-04", "2026-03-02", "2026-03-22"],
  ["Saturday", "2026-03-07", "2026-03-02", "2026-03-22"],
  ["Sunday", "2026-03-08", "2026-03-09", "2026-03-29"],
  ["Sunday on which the clocks change", "2026-03-29", "2026-03-30", "2026-04-19"],
])("on a %s three weeks are shown", (_weekday, today, first, last) => {
  // The hour is late on purpose of the check: any time of day has to lead to the same Monday. From
  // Monday 2 March the last of 21 days is 20 days on, 22 March.
  const days = shownDays(dayjs(`${today}T21:30`)).map((day) => day.format(ISO));
  expect([days.length, days[0], days.at(-1)]).toEqual([21, first, last]);
});

type Hours = [from: number, to: number, startDate?: string, endDate?: string];

test.each<[what: string, hours: Hours[], day: string, expected: [number, number][]]>([
  [
    "times that touch",
    [
      [600, 660],
      [540, 600],
    ],
    "2026-03-05",
    [[540, 660]],
  ],
  [
    "times a quarter apart",
    [
      [540, 600],
      [615, 660],
    ],
    "2026-03-05",
    [
      [540, 600],
      [615, 660],
    ],
  ],
  [
    "times within each other",
    [
      [540, 720],
      [560, 600],
      [700, 730],
    ],
    "2026-03-05",
    [[540, 730]],
  ],
  ["what ends today", [[540, 600, "2026-03-01", "2026-03-04"]], "2026-03-04", [[540, 600]]],
  ["yesterday", [[540, 600]], "2026-03-03", []],
  ["the day after the last", [[540, 600, "2026-03-01", "2026-03-04"]], "2026-03-05", []],
])("%s", (_what, hours, day, expected) => {
  // Without dates of their own, hours hold from 1 March to 1 April, which includes the days asked
  // for here.
  const availability = hours.map(
    ([dailyMinutesFrom, dailyMinutesTo, startDate = "2026-03-01", endDate = "2026-04-01"]) => ({
      scheduledId: dailyMinutesFrom,
      startDate,
      endDate,
      dailyMinutesFrom,
      dailyMinutesTo,
    }),
  );
  // Merging lengthens an interval in place, so this copy shows whether that reached the entries
  // passed in.
  const before = structuredClone(availability);
  // Today is mid-morning, yet 4 March itself, at midnight, still counts as bookable because days
  // are compared, not moments.
  const times = bookableTimes(availability, dayjs(day), dayjs("2026-03-04T10:00"));
  expect(times.map(({ dailyMinutesFrom, dailyMinutesTo }) => [dailyMinutesFrom, dailyMinutesTo])).toEqual(expected);
  expect(availability).toEqual(before);
});
