import { afterEach, expect, test, vi } from "vitest";
import { slotTimes } from "./slotTimes";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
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
