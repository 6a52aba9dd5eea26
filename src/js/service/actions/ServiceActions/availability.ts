import type { AvailabilityRule, RuleServiceEntry } from "../../../common/records/AvailabilityRule";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

export type NamedSpecialist = { id: Id; fullname: string };

/** When one specialist works, and when they are away. */
export const availabilityHandlers = {
  ConfigureSpecialistRoster: SimpleAction<NamedSpecialist>(),
  FetchedAvailabilityRule: SimpleAction<AvailabilityRule & { specialist: NamedSpecialist }>(),
  CancelConfigureSpecialistRoster: SimpleAction(),
  SaveSpecialistRosterSettings: SimpleAction<{ ruleServices: RuleServiceEntry[]; specialistId: Id }>(),
};
