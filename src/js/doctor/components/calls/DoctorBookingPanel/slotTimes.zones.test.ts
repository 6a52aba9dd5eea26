/*
 * Checks that a slot's minutes are read as British wall-clock time whatever zone the machine is
 * set to, and that a machine clock running ahead is corrected by the server time noted beforehand.
 */
import { afterEach, expect, test, vi } from "vitest";
import { noteServerTime } from "../../../../common/utils/server/serverNow";
import { slotTimes } from "./slotTimes";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test.each([
  ["UTC", 8],
  ["America/New_York", 4],
  ["Europe/Athens", 11],
  ["Europe/London", 12, 3],
])("in July a call at 09:30 begins at 09:30 British time, also on machines set to %s", (zone, hourThere, ahead = 0) => {
  vi.stubEnv("TZ", zone);
  // The last row's machine runs three hours ahead: it believes in 11:28 UTC, so London shows 12.
  vi.useFakeTimers({ now: Date.UTC(2024, 6, 1, 8 + ahead, 28), toFake: ["Date"] });
  noteServerTime("Mon, 01 Jul 2024 08:28:00 GMT", Date.now());
  expect(new Date().getHours()).toBe(hourThere);
  // 570 is 9 × 60 + 30, so 09:30, which in July is 08:30 UTC: two minutes after the first clock,
  // one before the second.
  const slot = { date: "2024-07-01", bookingFrom: 570, bookingTo: 585 };
  expect(slotTimes(slot)).toMatchObject({ isInProgress: false, startsSoon: true });
  vi.setSystemTime(Date.UTC(2024, 6, 1, 8 + ahead, 31));
  expect(slotTimes(slot)).toMatchObject({ isInProgress: true, isDue: true });
  expect(slotTimes(slot).start.format("D MMMM HH:mm")).toBe("1 July 09:30");
});
