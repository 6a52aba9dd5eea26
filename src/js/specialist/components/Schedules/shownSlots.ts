import type { ScheduleEntry, WorkingHours } from "../../../common/records/ScheduleEntry";
import type { Id } from "../../../common/records/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";

const HOUR = 60;
const DAY = 24 * HOUR;

/** The working day with an hour on each side. */
export function shownRange({ workingHourFromMins = 0, workingHourToMins = DAY }: Partial<WorkingHours>) {
  return { from: Math.max(workingHourFromMins - HOUR, 0), to: Math.min(workingHourToMins + HOUR, DAY) };
}

/** Those of this service and those that are for every one. */
export function slotsOf(slots: ScheduleEntry[], day: string, serviceId: Id | undefined): ScheduleEntry[] {
  return slots.filter(
    ({ startDate, endDate, hospitalDepartmentId }) =>
      startDate <= day && day <= endDate && (!hospitalDepartmentId || isSameId(hospitalDepartmentId, serviceId)),
  );
}
