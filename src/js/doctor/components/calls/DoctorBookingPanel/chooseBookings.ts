import type { Dayjs } from "dayjs";
import type { BookingEntry } from "../../../../common/records/calls/BookingEntry";
import { ISO_DATE, mondayOf } from "../../../../common/utils/times/dates";

/** Stands for the whole week in place of a day. */
export const SEARCH_WEEK = "week";

/** The bookings of one day ("YYYY-MM-DD"), or of the week from Monday to Sunday that holds today. */
export function chooseBookings<Booking extends Pick<BookingEntry, "date">>(
  bookings: Booking[],
  chosen: string | null | undefined,
  today: Dayjs,
): Booking[] {
  if (!chosen) return bookings;
  if (chosen !== SEARCH_WEEK) return bookings.filter(({ date }) => date === chosen);
  const monday = mondayOf(today);
  const first = monday.format(ISO_DATE);
  const last = monday.add(6, "day").format(ISO_DATE);
  return bookings.filter(({ date }) => date && date >= first && date <= last);
}
