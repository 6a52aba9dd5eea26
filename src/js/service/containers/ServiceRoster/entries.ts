import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterEntry } from "../../../common/records/services/RosterEntry";
import type { ServiceRecord, ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import type { RoleWorkingHoursEntry, WorkingTime } from "../../../common/records/services/WorkingTime";
import { fieldsOf, type Held } from "../../../common/utils/store/fieldsOf";
import type { Persistent } from "../../../common/utils/store/persistent";
import { isNonWorkingDay, isWorkingDay } from "../../../common/utils/times/workingTime";

export type Entry = Persistent<RosterEntry>;
export type Specialist = Persistent<ServiceUserEntry>;
export type Service = Persistent<ServiceRecord>;
export type RoleHours = Persistent<RoleWorkingHoursEntry>;

/** The hours of the role that is shown, where it has its own: they stand in for the service's. */
export function roleHoursOf(service: Service, roles: Id[]): RoleHours | undefined {
  return service.get("roleWorkingHours")?.find((hours) => roles.includes(hours.get("role").get("id")));
}

/** By the weekday, and by the dates that are free of calls. */
export function isOpenOn(hours: Held<WorkingTime>, date: string): boolean {
  return isWorkingDay(hours, null, date) && !isNonWorkingDay(fieldsOf<WorkingTime>(hours).nonWorkingDays, date);
}

/** Without a role everybody does. */
export function hasRole(entry: Entry, roles: Id[]): boolean {
  const own = entry.get("specialist").get("roles");
  return roles.length === 0 || (own?.some((role) => roles.includes(role.get("id"))) ?? false);
}

/** Days are "YYYY-MM-DD". */
export function isOnHoliday(entry: Entry, day: string): boolean {
  return entry.get("holidays").some((holiday) => holiday.get("startDate") <= day && day <= holiday.get("endDate"));
}

/** Whom a day shows: those on duty first, by surname; who is on holiday comes last. */
export function shownOn(day: string, roster: Iterable<Entry>, roles: Id[]): Entry[] {
  const surname = (entry: Entry): string => entry.get("specialist").get("surname")?.toLowerCase() ?? "";
  const group = (entry: Entry): number => 2 * Number(isOnHoliday(entry, day)) + Number(!entry.get("rosters").has(day));
  return [...roster]
    .filter((entry) => entry.get("followed") || hasRole(entry, roles))
    .sort((one, other) => group(one) - group(other) || surname(one).localeCompare(surname(other)));
}
