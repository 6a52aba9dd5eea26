import dayjs from "dayjs";
import type { Holiday } from "../../../src/js/common/records/RosterEntry";
import type { Id } from "../../../src/js/common/records/UserRecord";
import { ISO_DATE } from "../../../src/js/common/utils/dates";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";

/** From the service. */
export function holidaysOf({ memberships }: State, person: Person, serviceId: Id): Holiday[] {
  return memberships.find(person, serviceKey({ id: serviceId }))?.roles.holidays ?? [];
}

export function isOnHoliday(state: State, person: Person, serviceId: Id, moment: number): boolean {
  const day = dayjs(moment).format(ISO_DATE);
  return holidaysOf(state, person, serviceId).some(({ startDate, endDate }) => startDate <= day && day <= endDate);
}
