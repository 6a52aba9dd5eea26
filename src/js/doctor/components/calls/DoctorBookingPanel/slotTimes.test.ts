import dayjs from "dayjs";
import { afterEach, expect, test, vi } from "vitest";
import { slotTimes } from "./slotTimes";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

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
  const { start, ...times } = slotTimes(slot, dayjs(`2024-07-01T${now}`));
  expect(start.format("YYYY-MM-DD HH:mm")).toBe("2024-07-01 09:30");
  expect(Object.entries(times).flatMap(([state, holds]) => (holds ? [state] : []))).toEqual(states);
});

test.each([
  ["UTC", 8],
  ["America/New_York", 4],
  ["Europe/Athens", 11],
])("in July a call at 09:30 begins at 09:30 in the United Kingdom, also on a machine set to %s", (zone, hourThere) => {
  vi.stubEnv("TZ", zone);
  vi.useFakeTimers({ now: Date.UTC(2024, 6, 1, 8, 29), toFake: ["Date"] });
  expect(new Date().getHours()).toBe(hourThere);
  const slot = { date: "2024-07-01", bookingFrom: 570, bookingTo: 585 };
  expect(slotTimes(slot)).toMatchObject({ isInProgress: false, startsSoon: true });
  vi.setSystemTime(Date.UTC(2024, 6, 1, 8, 31));
  expect(slotTimes(slot)).toMatchObject({ isInProgress: true, isDue: true });
  expect(slotTimes(slot).start.format("D MMMM HH:mm")).toBe("1 July 09:30");
});
