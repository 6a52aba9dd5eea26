/*
 * Checks the limits of the waiting time against fixed clock times, so the results do not depend on
 * when the tests run.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { isReminderRefused } from "./isReminderRefused";

const reminded = (time: string) => ({ dateCreated: "01/03/2024", remindDate: dayjs(time).valueOf() });

// A case of 10/03/2024 counts from midnight, even if created at 4:30 pm, so the refusal ends
// exactly at 2024-03-12T00:00. A reminder counts from its own time: one of 10:00 blocks until
// 10:00 the next day.
test.each([
  [{ dateCreated: "10/03/2024" }, "2024-03-11T23:59", true],
  [{ dateCreated: "10/03/2024 4:30 pm" }, "2024-03-12T00:00", false],
  [reminded("2024-03-12T10:00"), "2024-03-13T09:00", true],
  [reminded("2024-03-12T10:00"), "2024-03-13T11:00", false],
])("a reminder of %o at %s", (call, now, isRefused) => {
  expect(isReminderRefused(call, dayjs(now))).toBe(isRefused);
});
