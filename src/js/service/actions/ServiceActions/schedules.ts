import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

/** A time on duty to add: days as "YYYY-MM-DD", times of day as "HH:mm". */
export type ScheduleRequest = {
  specialistId: Id;
  dateFrom: string;
  dateTo: string;
  timeFrom: string;
  timeTo: string;
  force: true;
  days: string[];
  hospitalDepartmentId: Id;
  /** In which order the specialists are called from then on, by their ids. */
  ordering?: Id[];
};

/** The same day, other minutes. */
export type MovedDuty = { id: Id; startTime: number; endTime: number; specialistId: Id; day: string };

/** Single times on duty. */
export const scheduleHandlers = {
  CreateSchedule: SimpleAction<ScheduleRequest>(),
  UpdateSchedule: SimpleAction<MovedDuty>(),
  /** With the time at which it is removed only this one goes, without it all of its series. */
  DeleteSchedule: SimpleAction<{ id: Id; time: number }>(),
};
