import type { Id } from "../people/UserRecord";
import type { ServiceUserEntry } from "./ServiceRecord";

/** A time on duty, or a pause in one. */
export type RosterBar = {
  id: Id;
  /** Minutes after midnight. */
  fromMins: number;
  toMins: number;
  /** The same times, as they are shown. */
  from: string;
  to: string;
  pause: boolean;
  /** It cuts the time on duty in two. */
  isLongPause: boolean;
};

/** Days as "YYYY-MM-DD", both included. */
export type Holiday = { startDate: string; endDate: string };

/** A call of the day that found everybody of its role in other calls. */
export type CapacityEvent = { id: Id; eventMinutes: number };

/** A specialist on the service's roster. */
export type RosterEntry = {
  specialist: ServiceUserEntry;
  /** By days as "YYYY-MM-DD"; one without a time on duty has no list. */
  rosters: Record<string, RosterBar[]>;
  firstOnCalls: { date: string; role: Id }[];
  /** Of another service, whose roster this one follows. */
  followed: boolean;
  /** Whoever asked may change the times. */
  canManage: boolean;
  holidays: Holiday[];
};
