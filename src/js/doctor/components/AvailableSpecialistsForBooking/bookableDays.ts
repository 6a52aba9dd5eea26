import type { Dayjs } from "dayjs";
import type { AvailabilityEntry } from "../../../common/records/calls/SpecialistBooking";
import { ISO_DATE } from "../../../common/utils/times/dates";

/** When a specialist can be booked on one day, in minutes after midnight. */
export type Interval = Pick<AvailabilityEntry, "scheduledId" | "dailyMinutesFrom" | "dailyMinutesTo">;

const DAYS = 21;

/** From this week's Monday on; on a Sunday the week to come is this week. */
export function shownDays(today: Dayjs): Dayjs[] {
  const monday = today.startOf("day").day(1);
  return Array.from({ length: DAYS }, (_, index) => monday.add(index, "day"));
}

/** What is over can't be booked. */
export function bookableTimes(availability: AvailabilityEntry[], day: Dayjs, today: Dayjs): Interval[] {
  if (day.isBefore(today, "day")) return [];
  const date = day.format(ISO_DATE);
  return mergeIntervals(
    availability.filter(({ startDate, endDate }) => startDate <= date && date <= endDate).map(reformatAvailability),
  );
}

const reformatAvailability = ({ scheduledId, dailyMinutesFrom, dailyMinutesTo }: AvailabilityEntry): Interval => ({
  scheduledId,
  dailyMinutesFrom,
  dailyMinutesTo,
});

/** Those that touch or overlap become one, with the first one's id. */
function mergeIntervals(intervals: Interval[]): Interval[] {
  const merged: Interval[] = [];
  for (const next of intervals.sort((one, other) => one.dailyMinutesFrom - other.dailyMinutesFrom)) {
    const current = merged.at(-1);
    if (!current || current.dailyMinutesTo < next.dailyMinutesFrom) merged.push(next);
    else current.dailyMinutesTo = Math.max(current.dailyMinutesTo, next.dailyMinutesTo);
  }
  return merged;
}
