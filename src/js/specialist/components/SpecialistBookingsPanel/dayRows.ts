import type { Slot } from "../../../doctor/components/calls/DoctorBookingPanel/slotTimes";

const QUARTER = 15;
const OPENING = 6 * 60;
const CLOSING = 20 * 60;

/** `minute` is after midnight. A gap stands for all the free time between its neighbours. */
export type DayRow<Booking> =
  | { kind: "booking"; minute: number; booking: Booking; quarters: number }
  | { kind: "time"; minute: number }
  | { kind: "gap"; minute: number };

/** The rows of one day from 6 am to 8 pm, or further where a booking lies outside. */
export function dayRows<Booking extends Slot>(bookings: Booking[]): DayRow<Booking>[] {
  const marks = markQuarters(bookings);
  const rows: DayRow<Booking>[] = [];
  for (const [minute, mark] of marks) {
    if (mark === "free") {
      if (rows.at(-1)?.kind !== "gap") rows.push({ kind: "gap", minute });
    } else if (mark === "time") {
      rows.push({ kind: "time", minute });
      if (marks.get(minute + QUARTER) === "free") rows.push({ kind: "time", minute: minute + QUARTER });
    } else {
      const quarters = Math.max(1, Math.ceil((mark.bookingTo - minute) / QUARTER));
      rows.push({ kind: "booking", minute: mark.bookingFrom, booking: mark, quarters });
    }
  }
  return rows;
}

/** In the order of time: who has the quarter of an hour that begins there, or whether its time is shown. */
function markQuarters<Booking extends Slot>(bookings: Booking[]): Map<number, Booking | "time" | "free"> {
  const quarterOf = (minute: number): number => Math.floor(minute / QUARTER) * QUARTER;
  const first = Math.min(OPENING, ...bookings.map(({ bookingFrom }) => quarterOf(bookingFrom)));
  const last = Math.max(CLOSING, ...bookings.map(({ bookingTo }) => quarterOf(bookingTo)));
  const marks = new Map<number, Booking | "time" | "free">();
  for (let minute = first; minute <= last; minute += QUARTER) marks.set(minute, "free");

  for (const booking of [...bookings].sort((one, other) => one.bookingFrom - other.bookingFrom)) {
    const start = quarterOf(booking.bookingFrom);
    marks.set(start, booking);
    if (marks.get(start - QUARTER) === "free") marks.set(start - QUARTER, "time");
    for (let minute = start + QUARTER; minute < booking.bookingTo; minute += QUARTER) marks.set(minute, "time");
  }
  for (const end of [first, last]) if (marks.get(end) === "free") marks.set(end, "time");
  return marks;
}
