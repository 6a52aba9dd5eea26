import dayjs from "dayjs";

/** Minutes after midnight as 09:30 am. */
export function formatTimeString(minutes: number): string {
  return dayjs(new Date(2000, 0, 1, 0, minutes)).format("hh:mm a");
}
