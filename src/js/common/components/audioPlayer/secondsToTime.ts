/*
 * Lets a date at midnight carry the seconds over: 3725 reads 1:02:05.
 */
import dayjs from "dayjs";

/** 65 seconds as 1:05. */
export function secondsToTime(seconds: number): string {
  return dayjs(new Date(2000, 0, 1, 0, 0, seconds)).format(seconds < 3600 ? "m:ss" : "H:mm:ss");
}
