/*
 * Checks the plain functions behind the three views without rendering anything: the rows of a day,
 * the weeks of a month, the choice of bookings and the change of mode. Times are written as text
 * and turned into minutes by slot(), and rows are turned back into text, so that each case reads
 * like the screen.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { formatTimeString } from "../../../common/utils/times/formatTimeString";
import { type BookingView, chooseBookings, switchMode } from "./bookingViews";
import { dayRows } from "./dayRows";
import { monthWeeks } from "./monthWeeks";

/**
 * "09:00-09:30" becomes bookingFrom 540 and bookingTo 570, in minutes after midnight.
 */
const slot = (times: string, date = "2024-07-01") => {
  const [bookingFrom = 0, bookingTo = 0] = times.split("-").map((time) => {
    const [hours = 0, minutes = 0] = time.split(":").map(Number);
    return hours * 60 + minutes;
  });
  return { date, bookingFrom, bookingTo };
};

// "x2" is a booking two quarters high and "⋮" a gap. Around a booking from 09:00 to 09:30, the
// quarter before it, its own 09:15 and the free 09:30 are shown. A booking of one quarter is
// followed by the gap at once.
test.each<[bookings: string[], rows: string[]]>([
  [["09:00-09:30"], ["06:00 am", "06:15 am", "⋮", "08:45 am", "09:00 am x2", "09:15 am", "09:30 am", "⋮", "08:00 pm"]],
  [["06:00-06:15"], ["06:00 am x1", "⋮", "08:00 pm"]],
  [
    ["09:30-10:00", "09:00-09:30"],
    [
      ...["06:00 am", "06:15 am", "⋮", "08:45 am", "09:00 am x2", "09:15 am"],
      ...["09:30 am x2", "09:45 am", "10:00 am", "⋮", "08:00 pm"],
    ],
  ],
  [["19:45-20:00"], ["06:00 am", "06:15 am", "⋮", "07:30 pm", "07:45 pm x1", "08:00 pm"]],
  // Outside the hours, and not on a quarter.
  [
    ["05:30-05:45", "20:10-20:30"],
    ["05:30 am x1", "⋮", "07:45 pm", "08:10 pm x2", "08:15 pm", "08:30 pm"],
  ],
])("the day of %s", (bookings, rows) => {
  const shown = dayRows(bookings.map((times) => slot(times))).map((row) => {
    if (row.kind === "gap") return "⋮";
    return formatTimeString(row.minute) + (row.kind === "booking" ? ` x${row.quarters}` : "");
  });
  expect(shown).toEqual(rows);
});

// September 2024 begins on a Sunday and needs six weeks, June five, and February 2021 fills
// exactly four from Monday to Sunday.
test.each([
  { month: "2024-09", first: "2024-08-26", last: "2024-10-06" },
  { month: "2024-06", first: "2024-05-27", last: "2024-06-30" },
  { month: "2021-02", first: "2021-02-01", last: "2021-02-28" },
])("the weeks of $month", ({ month, first, last }) => {
  const weeks = monthWeeks(month);
  expect(weeks[0]?.[0]?.format("YYYY-MM-DD")).toBe(first);
  expect(weeks.at(-1)?.[6]?.format("YYYY-MM-DD")).toBe(last);
});

const [OVER, LATER, NEXT_DAY] = [slot("09:00-09:15"), slot("14:00-14:15"), slot("09:00-09:15", "2024-07-02")];
/**
 * The later day stands first on purpose: switchMode takes the first booking in the list, not the
 * earliest.
 */
const ALL = [NEXT_DAY, OVER, LATER];

// On a day without bookings the agenda falls back to all of them, while the day's view stays
// empty.
test.each<[mode: BookingView["mode"], date: string, shown: typeof ALL]>([
  ["agenda", "", ALL],
  ["agenda", "2024-07-01", [LATER]],
  ["agenda", "2024-07-05", ALL],
  ["agenda", "PAST", [OVER]],
  ["day", "2024-07-01", [OVER, LATER]],
  ["day", "2024-07-05", []],
])("at noon the %s of '%s' shows its bookings", (mode, date, shown) => {
  expect(chooseBookings(ALL, { mode, date }, dayjs("2024-07-01T12:00"))).toEqual(shown);
});

// A day is carried over to the next mode. "PAST", an empty date and a month are not, and the first
// booking's day takes their place.
test.each<[from: BookingView, mode: BookingView["mode"], date: string]>([
  [{ mode: "agenda", date: "" }, "day", "2024-07-02"],
  [{ mode: "agenda", date: "PAST" }, "month", "2024-07"],
  [{ mode: "day", date: "2024-08-09" }, "month", "2024-08"],
  [{ mode: "day", date: "2024-08-09" }, "agenda", "2024-08-09"],
  [{ mode: "month", date: "2024-08" }, "agenda", "2024-07-02"],
])("from %o to the %s view", (from, mode, date) => {
  expect(switchMode(from, mode, ALL)).toEqual({ mode, date });
});
