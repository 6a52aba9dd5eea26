import dayjs, { type Dayjs } from "dayjs";
import type { BookingEntry } from "../../../../common/records/calls/BookingEntry";
import { ISO_DATE } from "../../../../common/utils/times/dates";
import { ukTime } from "../../../../common/utils/times/ukTime";

export type SlotTimes = {
  start: Dayjs;
  isPast: boolean;
  isInProgress: boolean;
  startsSoon: boolean;
  /** It has just begun: the specialist is waiting. */
  isDue: boolean;
};

export type Slot = Pick<BookingEntry, "date" | "bookingFrom" | "bookingTo">;

/** The days to choose from: a booking without one is seen among all. */
export const daysOf = (slots: Pick<Slot, "date">[]): string[] => slots.flatMap(({ date }) => date || []);

/** The parts of a day, for a person to read. */
export const dayParts = (start: Dayjs, ...formats: string[]): string[] =>
  start.isValid() ? formats.map((format) => start.format(format)) : ["No date"];

/** Where a booked slot stands against the clock. Without a date it is neither past nor due. */
export function slotTimes({ date, bookingFrom, bookingTo }: Slot, now = ukTime()): SlotTimes {
  const day = dayjs(date, ISO_DATE, true);
  const start = day.minute(bookingFrom);
  const end = day.minute(bookingTo);
  const isInProgress = now.isAfter(start) && now.isBefore(end);
  const minutesToStart = start.diff(now, "minute");
  return {
    start,
    isPast: end.isBefore(now),
    isInProgress,
    startsSoon: minutesToStart > 0 && minutesToStart <= 16,
    isDue: isInProgress && minutesToStart > -5,
  };
}
