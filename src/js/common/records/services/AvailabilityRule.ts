import type { Id } from "../people/UserRecord";
import type { Holiday } from "./RosterEntry";
import type { RoleWorkingHoursEntry, WorkingHoursSlot } from "./WorkingTime";

/** A specialist's own period of work. Its times are null until they are chosen. */
export type RuleSlot = { day: string; workingHourFromMins: number | null; workingHourToMins: number | null };

/** What a specialist has agreed with one of their services, beside the hours that it keeps itself. */
export type RuleServiceEntry = {
  id: Id;
  name: string;
  rule: { dayWorkingHours: RuleSlot[] };
  holidays: Holiday[];
  dayWorkingHours?: WorkingHoursSlot[];
  workingHours?: WorkingHoursSlot[];
  roleWorkingHours?: RoleWorkingHoursEntry[];
};

/** When a specialist works, in each of their services that the asker manages. */
export type AvailabilityRule = { ruleServices: RuleServiceEntry[] };
