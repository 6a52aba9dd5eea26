import { END_OF_DAY } from "../../common/utils/times/workingTime";

const HOUR = 60;

/** Each half hour, and the end of the day. */
export const workingTimeOptions = [...Array.from({ length: 48 }, (_, index) => (index * HOUR) / 2), END_OF_DAY];

/** 8:30 AM, 1:00 PM; midnight is 0:00 AM. */
export function workingTimeLabel(minute: number): string {
  if (minute === END_OF_DAY) return "23:59 PM";
  const hour = Math.floor(minute / HOUR);
  const minutes = String(minute % HOUR).padStart(2, "0");
  return `${hour > 12 ? hour - 12 : hour}:${minutes} ${hour < 12 ? "AM" : "PM"}`;
}

export type Side = "start" | "end";

/** For one end of a period: what lies beyond the other end can't be chosen. */
export function boundedTimeOptions(side: Side, other: number | null) {
  const offered = side === "start" ? workingTimeOptions.slice(0, -1) : workingTimeOptions;
  return offered.map((minute) => ({
    minute,
    disabled: other !== null && (side === "start" ? minute >= other : minute <= other),
  }));
}
