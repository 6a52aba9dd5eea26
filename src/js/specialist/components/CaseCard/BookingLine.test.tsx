/*
 * Checks that a booking line left open follows the clock across midnight and up to its start,
 * without being rendered again by the test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import { persist } from "../../../common/utils/store/persistent";
import { BookingLine } from "./BookingLine";

afterEach(() => void vi.useRealTimers());

test("on an open page tomorrow's booking becomes today's, and stands out when it begins", async () => {
  // Only Date is faked, so real timers still drive the component and the polling. Months count
  // from zero, which makes this 4 March.
  vi.useFakeTimers({ now: new Date(2026, 2, 4, 23, 59), toFake: ["Date"] });
  // Minutes after midnight: 570 is 09:30 and 585 is 09:45.
  const booking = { id: 1, date: "2026-03-05", bookingFrom: 570, bookingTo: 585 } as BookingEntry;
  await render(<BookingLine booking={persist(booking)} />);
  await expect.element(page.getByText("Tomorrow - 09:30 am")).toBeVisible();

  vi.setSystemTime(new Date(2026, 2, 5, 0, 1));
  const line = page.getByText("Today - 09:30 am");
  await expect.element(line).toBeVisible();
  // Read afresh at each poll, as the style changes later.
  const colour = () => getComputedStyle(line.element()).color;
  const before = colour();
  vi.setSystemTime(new Date(2026, 2, 5, 9, 30));
  await expect.poll(colour).not.toBe(before);
});
