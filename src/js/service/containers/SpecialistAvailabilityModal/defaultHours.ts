import type { RuleServiceEntry, RuleSlot } from "../../../common/records/services/AvailabilityRule";
import type { RoleWorkingHoursEntry } from "../../../common/records/services/WorkingTime";
import { copiedTo, slotsOn } from "../../utils/workingHours";

/** The hours of the service, or of the role in its place. */
export function serviceDefaultDayHours(
  service: RuleServiceEntry,
  override: RoleWorkingHoursEntry | undefined,
  day: string,
): RuleSlot[] {
  return copiedTo(day, slotsOn(override ?? service, day));
}

/** Somewhere a time is still to be chosen. */
export const hasIncompleteSlot = (ruleServices: RuleServiceEntry[]): boolean =>
  ruleServices
    .flatMap(({ rule }) => rule.dayWorkingHours)
    .some((slot) => slot.workingHourFromMins === null || slot.workingHourToMins === null);
