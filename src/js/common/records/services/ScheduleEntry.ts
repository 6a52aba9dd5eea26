import type { Id } from "../people/UserRecord";

/** A time at which a specialist is on call. */
export type ScheduleEntry = {
  id: Id;
  /** "YYYY-MM-DD"; of a daily series its first and last day. */
  startDate: string;
  endDate: string;
  timeFrom: string;
  timeTo: string;
  /** In minutes after midnight. */
  dailyMinutesFrom: number;
  dailyMinutesTo: number;
  /** Without it, the time is for every service. */
  hospitalDepartmentId?: Id;
  /** One occurrence of this recurring schedule. */
  scheduledId?: Id;
  firstOnCall?: boolean;
};

/** In minutes after midnight. */
export type WorkingHours = { workingHourFromMins: number; workingHourToMins: number };

/** A time to add: days as "YYYY-MM-DD", times of day as "H:mm". */
export type NewSchedule = {
  dateFrom: string;
  dateTo: string;
  timeFrom: string;
  timeTo: string;
  hospitalDepartmentId?: Id;
  /** Weekdays on which it repeats: "Mon", "Tues", "Weds", "Thurs", "Fri", "Sat", "Sun". */
  days?: string[];
};
