import type { Dayjs } from "dayjs";
import type { BookedTime } from "../../../common/records/calls/SpecialistBooking";
import { ISO_DATE } from "../../../common/utils/times/dates";
import type { Interval } from "../AvailableSpecialistsForBooking/bookableDays";

/** One specialist's day. */
export type BookingDay = {
  /** "YYYY-MM-DD". */
  date: string;
  times: Interval[];
  bookedTimes: BookedTime[];
};

/** In minutes after midnight. */
export type Span = { from: number; to: number };

export type SlotState = "available" | "mine" | "booked" | "closed";

export const SLOT_MINUTES = 15;
const LAST_SLOT = 18 * 60 + 45;
const LONGEST_MINUTES = 60;

/** Nobody is booked at less notice. */
const NOTICE_MINUTES = 5;

/** Of the slot that begins at this minute. Who has booked only a part of it leaves it as it is. */
export function slotState({ date, times, bookedTimes }: BookingDay, from: number, now: Dayjs): SlotState {
  const to = from + SLOT_MINUTES;
  const holders = bookedTimes.filter(({ bookingFrom, bookingTo }) => bookingFrom <= from && bookingTo >= to);
  if (holders.length > 0) return holders.some(({ myBooking }) => myBooking) ? "mine" : "booked";
  const isOffered = times.some(
    ({ dailyMinutesFrom, dailyMinutesTo }) => dailyMinutesFrom <= from && dailyMinutesTo >= to,
  );
  return isOffered && isAhead(date, from, now) ? "available" : "closed";
}

function isAhead(date: string, from: number, now: Dayjs): boolean {
  const today = now.format(ISO_DATE);
  return date === today ? from >= now.hour() * 60 + now.minute() + NOTICE_MINUTES : date > today;
}

/** How long a booking that begins at this minute can be: as long as each further slot is free, at most an hour. */
export function offeredDurations(day: BookingDay, from: number, now: Dayjs): number[] {
  const durations = [SLOT_MINUTES];
  for (let next = from + SLOT_MINUTES; next < from + LONGEST_MINUTES; next += SLOT_MINUTES) {
    if (next > LAST_SLOT || slotState(day, next, now) !== "available") break;
    durations.push(next + SLOT_MINUTES - from);
  }
  return durations;
}
