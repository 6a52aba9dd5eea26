import type { Id } from "../../../common/records/people/UserRecord";
import type { ScheduleEntry, WorkingHours } from "../../../common/records/services/ScheduleEntry";
import { isSameId } from "../../../common/reducers/caseRows";

const HOUR = 60;
const DAY = 24 * HOUR;

/** The working day with an hour on each side, and what more the slots take: nobody could remove a hidden one. */
export function shownRange(
  { workingHourFromMins = 0, workingHourToMins = DAY }: Partial<WorkingHours>,
  slots: ScheduleEntry[],
) {
  const starts = slots.map(({ dailyMinutesFrom }) => HOUR * Math.floor(dailyMinutesFrom / HOUR));
  const ends = slots.map(({ dailyMinutesTo }) => HOUR * Math.ceil(dailyMinutesTo / HOUR));
  return {
    from: Math.max(0, Math.min(workingHourFromMins - HOUR, ...starts)),
    to: Math.min(DAY, Math.max(workingHourToMins + HOUR, ...ends)),
  };
}

/** Those of this service and those that are for every one. */
export function slotsOf(slots: ScheduleEntry[], day: string, serviceId: Id | undefined): ScheduleEntry[] {
  return slots.filter(
    ({ startDate, endDate, hospitalDepartmentId }) =>
      startDate <= day && day <= endDate && (!hospitalDepartmentId || isSameId(hospitalDepartmentId, serviceId)),
  );
}
