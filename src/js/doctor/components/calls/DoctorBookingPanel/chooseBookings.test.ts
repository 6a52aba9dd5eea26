/*
 * Checks which days are kept for a chosen day, for the week and for no choice, with today passed
 * in so that the real clock plays no part.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { chooseBookings } from "./chooseBookings";

/**
 * The first is a Sunday, and 1 and 8 July are Mondays, so the list has days on both sides of each
 * week's edge.
 */
const DAYS = ["2024-06-30", "2024-07-01", "2024-07-03", "2024-07-07", "2024-07-08", "2024-07-14"];

test.each([
  { today: "2024-07-03", chosen: "week", shown: ["2024-07-01", "2024-07-03", "2024-07-07"] },
  { today: "2024-07-01", chosen: "week", shown: ["2024-07-01", "2024-07-03", "2024-07-07"] },
  { today: "2024-07-07", chosen: "week", shown: ["2024-07-01", "2024-07-03", "2024-07-07"] },
  { today: "2024-07-08", chosen: "week", shown: ["2024-07-08", "2024-07-14"] },
  { today: "2025-01-01", chosen: "week", shown: [] },
  { today: "2024-07-03", chosen: "2024-07-07", shown: ["2024-07-07"] },
  { today: "2024-07-03", chosen: "2024-07-04", shown: [] },
  { today: "2024-07-03", chosen: "", shown: DAYS },
  { today: "2024-07-03", chosen: null, shown: DAYS },
])("on $today, $chosen shows $shown", ({ today, chosen, shown }) => {
  const bookings = DAYS.map((date) => ({ date }));
  // The late hour shows that the time of day doesn't shift the week.
  expect(chooseBookings(bookings, chosen, dayjs(`${today}T21:30`)).map(({ date }) => date)).toEqual(shown);
});
