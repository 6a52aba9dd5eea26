/*
 * Decides which minutes count as office time. Half a working day, with one end undefined, gives no
 * range at all.
 */
import type { WorkingHours } from "../../../../common/records/services/ScheduleEntry";
import type { OfficeHours } from "./GridProps";

export function defaultHours({ workingHourFromMins, workingHourToMins }: OfficeHours): WorkingHours[] {
  return workingHourFromMins === undefined || workingHourToMins === undefined
    ? []
    : [{ workingHourFromMins, workingHourToMins }];
}

/**
 * The end is exclusive: for 540 to 1020, minute 1020 is outside.
 */
export function isOfficeTime(minutes: number, ranges: WorkingHours[]): boolean {
  return ranges.some((range) => range.workingHourFromMins <= minutes && minutes < range.workingHourToMins);
}
