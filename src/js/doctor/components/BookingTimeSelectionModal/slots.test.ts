/*
 * Pins down what state a quarter hour has and how long a booking from it can last. The clock
 * stands still at 09:10 on 4 March, and dayOf builds a day with the same working hours and
 * whatever bookings a case needs.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { type BookingDay, offeredDurations, slotState } from "./slots";

/**
 * With five minutes' notice the earliest start is 550 + 5 = 555, so the slot at 09:15 is just in
 * time.
 */
const NOW = dayjs("2026-03-04T09:10");
const TODAY = "2026-03-04";
const TOMORROW = "2026-03-05";

/** There from eight to seven in the evening, as far as nobody has booked. */
const dayOf = (date: string, ...booked: [from: number, to: number, isMine?: boolean][]): BookingDay => ({
  date,
  times: [{ scheduledId: 1, dailyMinutesFrom: 480, dailyMinutesTo: 1140 }],
  bookedTimes: booked.map(([bookingFrom, bookingTo, myBooking = false]) => ({ bookingFrom, bookingTo, myBooking })),
});

// A booking from 535 to 550 doesn't cover 540 to 555 whole, which is why the last slot stays
// available.
test.each<[what: string, day: BookingDay, from: number, state: string]>([
  ["five minutes ahead", dayOf(TODAY), 555, "available"],
  ["under way", dayOf(TODAY), 540, "closed"],
  ["at the same time tomorrow", dayOf(TOMORROW), 540, "available"],
  ["of a day that has ended meanwhile", dayOf("2026-03-03"), 900, "closed"],
  ["before the specialist is there", dayOf(TOMORROW), 465, "closed"],
  ["booked by somebody else", dayOf(TOMORROW, [540, 570]), 555, "booked"],
  ["booked by the referrer", dayOf(TOMORROW, [540, 570, true]), 540, "mine"],
  ["whose first half is booked", dayOf(TOMORROW, [535, 550]), 540, "available"],
])("a slot %s", (_what, day, from, state) => {
  expect(slotState(day, from, NOW)).toBe(state);
});

// From 1110 the slot at 1125 can be added, but the next would begin at 1140, when the specialist
// has left, so 30 minutes is the most. A gap ends the search even if later slots are free.
test.each<[what: string, day: BookingDay, from: number, durations: number[]]>([
  ["on a free morning", dayOf(TOMORROW), 585, [15, 30, 45, 60]],
  ["before a booked slot", dayOf(TOMORROW, [570, 585]), 540, [15, 30]],
  ["at the end of the day", dayOf(TOMORROW), 1110, [15, 30]],
  ["with a free slot behind a booked one", dayOf(TOMORROW, [555, 570]), 540, [15]],
])("how long a booking can be %s", (_what, day, from, durations) => {
  expect(offeredDurations(day, from, NOW)).toEqual(durations);
});
