import type { Holiday } from "../../../src/js/common/records/RosterEntry";
import type { Id } from "../../../src/js/common/records/UserRecord";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import { today } from "./callOrder";

/** From the service. */
export function holidaysOf({ memberships }: State, person: Person, serviceId: Id): Holiday[] {
  return memberships.find(person, serviceKey({ id: serviceId }))?.roles.holidays ?? [];
}

export function isOnHoliday(state: State, person: Person, serviceId: Id, day = today()): boolean {
  return holidaysOf(state, person, serviceId).some(({ startDate, endDate }) => startDate <= day && day <= endDate);
}
