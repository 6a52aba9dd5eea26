/*
 * Runs the slot form's pure functions through whole choices and compares the resulting form, its
 * sentence and the schedule to be sent. Nearly all cases start from one shared `FORM`, opened on
 * 31 January 2024 at 9:40, so it holds 9:00 to 11:00 on that single day. Every choice returns a
 * new form, which is why the tests can share it without resetting it.
 */
import dayjs from "dayjs";
import { afterEach, expect, test, vi } from "vitest";
import {
  availabilityText,
  chooseEnd,
  chooseFirstDay,
  chooseLastDay,
  chooseRepeat,
  chooseStart,
  endTimes,
  isRangeTooLong,
  newSlotForm,
  START_TIMES,
  toggleDay,
  toNewSchedule,
} from "./slotForm";

const openedAt = (moment: string) => newSlotForm(dayjs(moment));
const FORM = openedAt("2024-01-31T09:40");

afterEach(() => {
  vi.useRealTimers();
});

// The start is the current hour rounded down and the end is two hours on, wrapped at 1440 minutes:
// 22:15 gives 1320 + 120 = 1440, which becomes "0:00".
test.each([
  ["2024-01-31T09:40", "9:00", "11:00", "11:00 AM"],
  ["2024-01-31T22:15", "22:00", "0:00", "12:00 AM"],
  ["2024-01-31T23:40", "23:00", "1:00", "1:00 AM"],
])("opened at %s the form proposes two hours that its lists hold", (moment, from, to, shownEnd) => {
  const form = openedAt(moment);
  expect([form.timeFrom, form.timeTo]).toEqual([from, to]);
  expect(START_TIMES.map(({ value }) => value)).toContain(from);
  expect(endTimes(to).map(({ value }) => value)).toContain(to);
  expect(availabilityText(form)).toContain(`until\u00a0${shownEnd} on 31/01/2024.`);
});

// From 9:00 to 11:00, a start at 16:00 passes the end, so the end moves to an hour later. The
// limits show at the edges: 23:30 plus an hour stops at midnight, and an end of 1:00 puts the
// start at 0:30 rather than 0:00.
test.each([
  ["a start after the end", chooseStart(FORM, "16:00"), "16:00", "17:00"],
  ["a start before the end", chooseStart(FORM, "10:30"), "10:30", "11:00"],
  ["the last start", chooseStart(FORM, "23:30"), "23:30", "0:00"],
  ["an end before the start", chooseEnd(FORM, "8:30"), "7:30", "8:30"],
  ["the first hour as an end", chooseEnd(FORM, "1:00"), "0:30", "1:00"],
])("%s takes the other time along only where it has to", (_what, { timeFrom, timeTo }, from, to) => {
  expect([timeFrom, timeTo]).toEqual([from, to]);
});

test("a time that is missing today, when summer time begins, can be offered for another day", () => {
  // UK clocks skip from 1:00 to 2:00 on this day. Just `Date` is faked, so real timers keep
  // running.
  vi.useFakeTimers({ now: new Date("2027-03-28T09:00:00Z"), toFake: ["Date"] });
  expect(availabilityText({ ...FORM, timeFrom: "1:00" })).toContain("from\u00a01:00 AM\u00a0until");
});

test("the times are told as people read them", () => {
  // Passing "0:00" is what keeps midnight in the list; for any other end the lookup of "0:00"
  // would find nothing.
  const label = (wanted: string) => endTimes("0:00").find(({ value }) => value === wanted)?.label;
  expect(["0:00", "11:30", "12:30", "13:00", "23:59"].map(label)).toEqual([
    "0:00 AM",
    "11:30 AM",
    "12:30 PM",
    "1:00 PM",
    "00:00 AM",
  ]);
});

test("a repeating slot covers three months at most, and each date takes the other along", () => {
  const repeating = chooseRepeat(FORM, "Every day");
  expect(repeating.endDate?.format("D MMM")).toBe("7 Feb");
  // Three months from 31 January is clamped to 30 April, so that day is still allowed and 1 May is
  // the first one too many.
  expect(isRangeTooLong(chooseLastDay(repeating, dayjs("2024-04-30")))).toBe(false);
  expect(isRangeTooLong(chooseLastDay(repeating, dayjs("2024-05-01")))).toBe(true);
  expect(chooseLastDay(repeating, dayjs("2024-01-20")).startDate?.date()).toBe(20);

  const summer = chooseFirstDay(FORM, dayjs("2024-06-01"));
  expect(summer.endDate?.month()).toBe(5);
  // The dates now lie four months apart, but `repeat` is still "None", so the end date is not
  // looked at.
  expect(isRangeTooLong(chooseFirstDay(summer, dayjs("2024-02-01"))), "a single day is never too long").toBe(false);
});

test("what is sent says the same as the sentence", () => {
  // Taking Monday out and putting it back moves it to the end, which shows that the order of
  // choosing is kept.
  const repeating = toggleDay(toggleDay(chooseRepeat(FORM, "Every day"), "Mon"), "Mon");
  const days = ["Tues", "Weds", "Thurs", "Fri", "Sat", "Sun", "Mon"];
  const times = { dateFrom: "2024-01-31", timeFrom: "9:00", timeTo: "11:00" };
  expect(toNewSchedule(repeating)).toEqual({ ...times, dateTo: "2024-02-07", days });
  expect(availabilityText(repeating)).toBe(
    `I will be available from\u00a09:00 AM\u00a0until\u00a011:00 AM every ${days.join(", ")} between 31/01/2024 and 07/02/2024.`,
  );
  // Back at "None" the form still holds days and a later end date; neither may reach what is sent.
  expect(toNewSchedule(chooseRepeat(repeating, "None"))).toEqual({ ...times, dateTo: "2024-01-31" });
});
