import type { Dayjs } from "dayjs";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { BookingFilter } from "../../../common/reducers/messageList";
import { type Slot, slotTimes } from "../../../doctor/components/calls/DoctorBookingPanel/slotTimes";

export type BookingMode = NonNullable<BookingFilter["mode"]>;

/** `date` is a day, in a month's view a month ("YYYY-MM"), "PAST", or empty for all bookings. */
export type BookingView = { mode: BookingMode; date: string };

/** Stands for the bookings that are over in place of a day. */
export const PAST = "PAST";

export const monthOf = (day: string): string => day.slice(0, 7);

/** What the agenda or the day shows. The agenda's cards tell their dates: a day without any leaves all of them. */
export function chooseBookings<Booking extends Slot>(
  bookings: Booking[],
  { mode, date }: BookingView,
  now?: Dayjs,
): Booking[] {
  const isPast = (booking: Booking): boolean => slotTimes(booking, now).isPast;
  if (date === PAST) return bookings.filter(isPast);
  const ofTheDay = bookings.filter((booking) => booking.date === date);
  if (mode === "day") return ofTheDay;
  return ofTheDay.length > 0 ? ofTheDay.filter((booking) => !isPast(booking)) : bookings;
}

/** Where a mode begins, coming from another view. */
export function switchMode(view: BookingView, mode: BookingMode, [first]: Pick<BookingEntry, "date">[]): BookingView {
  const showsDay = view.mode !== "month" && view.date !== "" && view.date !== PAST;
  const day = showsDay ? view.date : (first?.date ?? "");
  return { mode, date: mode === "month" ? monthOf(day) : day };
}
