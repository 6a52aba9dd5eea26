import type { Id } from "../people/UserRecord";

/** One period of work on a weekday. */
export type WorkingHoursSlot = {
  /** "Mon", "Tues", "Weds", "Thurs", "Fri", "Sat" or "Sun"; the first three letters count. */
  day: string;
  /** Minutes after midnight, the end excluded; 1439 is the end of the day. */
  workingHourFromMins: number;
  workingHourToMins: number;
};

/** A date without calls, as "YYYY-MM-DD". */
export type NonWorkingDayEntry = { date: string };

export type WorkingTime = {
  workingDays?: string[];
  /** The usual slots, held for each weekday. */
  workingHours?: WorkingHoursSlot[];
  /** Slots that replace the usual ones on their weekday. */
  dayWorkingHours?: WorkingHoursSlot[];
  /** The one slot of every working day of a record without `workingHours`. */
  workingHourFromMins?: number | null;
  workingHourToMins?: number | null;
  nonWorkingDays?: NonWorkingDayEntry[];
};

/** The working time of one role, in place of its service's. */
export type RoleWorkingHoursEntry = WorkingTime & { role: { id: Id; name: string } };
