/*
 * Checks which span from Monday to Sunday a rota period stands for, and the step to the week on
 * either side.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getDurationFromPeriod, neighbouringWeek, type RotaWeek } from "./rotaWeek";

// This day is a Sunday. Were weeks counted from Sunday, the current one would wrongly begin on 11
// March instead of 4 March.
beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime("2024-03-10T15:20:00");
});

afterEach(() => {
  vi.useRealTimers();
});

test.each<[what: string, RotaWeek, monday: string | undefined, sunday?: string]>([
  ["a Sunday ends its week", { period: "thisweek", weekOf: null }, "2024-03-04", "2024-03-10"],
  ["the next one", { period: "nextweek", weekOf: null }, "2024-03-11", "2024-03-17"],
  ["the one before", { period: "pastweek", weekOf: null }, "2024-02-26", "2024-03-03"],
  ["a Monday begins its week", { period: "any", weekOf: "2024-12-30-2359" }, "2024-12-30", "2025-01-05"],
  ["a day of the address", { period: "day", weekOf: "2024-04-03" }, "2024-04-01", "2024-04-07"],
  ["no day is today", { period: "day", weekOf: "31/02" }, "2024-03-04", "2024-03-10"],
  ["any week needs its day", { period: "any", weekOf: null }, undefined],
  ["an unknown period", { period: "lastyear", weekOf: "2024-04-03" }, undefined],
])("the week of a period: %s", (_what, week, monday, sunday) => {
  // A row without a Monday expects undefined rather than a duration.
  const duration = monday && { from: `${monday}-0000`, to: `${sunday}-2359` };
  expect(getDurationFromPeriod(week)).toEqual(duration);
});

test("the neighbouring weeks lie on both sides, over the end of a year too", () => {
  // A Sunday whose week began on 23 December: one week on is Monday the 30th, one back is the
  // 16th. Forwards the end of that Monday is given, backwards its start.
  const week = { period: "day", weekOf: "2024-12-29" };
  expect(neighbouringWeek(week, 1)).toEqual({ period: "any", weekOf: "2024-12-30-2359" });
  expect(neighbouringWeek(week, -1)).toEqual({ period: "any", weekOf: "2024-12-16-0000" });
});
