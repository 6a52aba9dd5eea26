/*
 * Checks when a report is next due by feeding `nextSendOf` a table of schedules. Each row gives
 * the present time, the time it was due before, if any, and the time expected next. Times are read
 * and written as local wall-clock time, so a row stays readable when the clocks change.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import "../../clock";
import { nextSendOf, type Schedule } from "./schedule";

const once = (sendDate: string): Schedule => ({ dateType: "OneTime", sendDate });
/**
 * Weekdays count from Monday as 1 to Sunday as 7. Without a day, the first night to come is taken.
 */
const every = (cadence: number, dateType: "Days" | "Weeks" | "Months", sendDay: number | null = null): Schedule => ({
  dateType,
  cadence,
  sendDay,
});

// Missed times are skipped in whole steps from the former one: 31 January plus 3 days is 3
// February, already past on 4 February at noon, so 6 February follows.
test.each<[what: string, Schedule, now: string, former: string | undefined, next: string | undefined]>([
  ["a single one on its day", once("02/02/2026"), "2026-01-31T12:00", undefined, "2026-02-02T03:00"],
  ["a single one never again", once("02/02/2026"), "2026-02-02T03:00", undefined, undefined],
  ["in the night to come", every(3, "Days"), "2026-01-31T12:00", undefined, "2026-02-01T03:00"],
  ["in this night", every(3, "Days"), "2026-01-31T02:59", undefined, "2026-01-31T03:00"],
  ["some days after the last", every(3, "Days"), "2026-01-31T03:00", "2026-01-31T03:00", "2026-02-03T03:00"],
  ["at the same hour in summer", every(1, "Days"), "2026-03-28T03:00", "2026-03-28T03:00", "2026-03-29T03:00"],
  ["not for each that was missed", every(3, "Days"), "2026-02-04T12:00", "2026-01-31T03:00", "2026-02-06T03:00"],
  ["on the next Monday", every(2, "Weeks", 1), "2026-01-31T12:00", undefined, "2026-02-02T03:00"],
  ["on the next Sunday", every(2, "Weeks", 7), "2026-01-31T12:00", undefined, "2026-02-01T03:00"],
  ["a week later, as today's night is over", every(2, "Weeks", 6), "2026-01-31T12:00", undefined, "2026-02-07T03:00"],
  ["every other Monday", every(2, "Weeks", 1), "2026-02-02T03:00", "2026-02-02T03:00", "2026-02-16T03:00"],
  ["later this month", every(1, "Months", 28), "2026-01-10T12:00", undefined, "2026-01-28T03:00"],
  ["in the next month, however short", every(3, "Months", 28), "2026-01-30T12:00", undefined, "2026-02-28T03:00"],
  ["each quarter", every(3, "Months", 28), "2026-02-28T03:00", "2026-02-28T03:00", "2026-05-28T03:00"],
])("it is due %s", (_what, schedule, now, former, next) => {
  const due = nextSendOf(schedule, dayjs(now).valueOf(), former ? dayjs(former).valueOf() : undefined);
  // `due &&` lets `undefined` through unformatted, to match rows that expect no further time.
  expect(due && dayjs(due).format("YYYY-MM-DDTHH:mm")).toBe(next);
});
