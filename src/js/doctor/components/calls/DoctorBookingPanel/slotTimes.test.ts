/*
 * Walks one slot through its states, with times on either side of each limit.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { slotTimes } from "./slotTimes";

// Minutes are cut to whole ones: at 09:13:01 there are 16 left, which counts as soon, and at
// 09:29:30 there are 0, which doesn't.
test.each([
  { now: "09:13:00", states: [] },
  { now: "09:13:01", states: ["startsSoon"] },
  { now: "09:29:00", states: ["startsSoon"] },
  { now: "09:29:30", states: [] },
  { now: "09:30:01", states: ["isInProgress", "isDue"] },
  { now: "09:34:59", states: ["isInProgress", "isDue"] },
  { now: "09:35:00", states: ["isInProgress"] },
  { now: "09:44:59", states: ["isInProgress"] },
  { now: "09:45:01", states: ["isPast"] },
])("at $now a slot from 09:30 to 09:45 is $states", ({ now, states }) => {
  const slot = { date: "2024-07-01", bookingFrom: 570, bookingTo: 585 };
  // The start is split off, so only the flags are left to compare.
  const { start, ...times } = slotTimes(slot, dayjs(`2024-07-01T${now}`));
  expect(start.format("YYYY-MM-DD HH:mm")).toBe("2024-07-01 09:30");
  expect(Object.entries(times).flatMap(([state, holds]) => (holds ? [state] : []))).toEqual(states);
});
