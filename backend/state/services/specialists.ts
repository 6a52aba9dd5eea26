import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { Membership, Roles } from "../people/memberships";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Service } from "./services";

/** Those whom the service can ring or have booked. */
export function specialistsAt(state: State, service: Pick<Service, "id">): Person[] {
  return answeringAt(state, service)
    .filter(({ roles }) => !lacksRole(state.services.withId(service.id), roles))
    .map(({ person }) => person);
}

/** Somebody answers for the service, if only in writing. */
export const isStaffed = (state: State, service: Pick<Service, "id">) => answeringAt(state, service).length > 0;

/** Cases can be passed on to it: nobody would see them outside the system, or where nobody answers. */
export const takesOver = (state: State, service: Service) => !service.isExternal && isStaffed(state, service);

/** Behind a closed account nobody does. */
const answeringAt = ({ memberships }: State, service: Pick<Service, "id">): Membership[] =>
  memberships.at(serviceKey(service)).filter(({ person, roles }) => roles.isSpecialist && person.canSignIn);

/** Specialists whom the service's administrator has given none of its roles yet can't be rung. */
export function lacksRole({ roles = [] }: Partial<Service> = {}, { isSpecialist, roleIds = [] }: Roles): boolean {
  return isSpecialist === true && roles.length > 0 && !roles.some(({ id }) => roleIds.includes(id));
}

/** One of the service's roles. Newcomers can be planned for it before their account is set up. */
export function holdsRole({ memberships }: State, person: Person, service: Pick<Service, "id">, roleId: Id): boolean {
  const { isSpecialist, roleIds = [] } = memberships.find(person, serviceKey(service))?.roles ?? {};
  return isSpecialist === true && !person.isDisabled && roleIds.includes(roleId);
}

/** Those for which the specialist answers. */
export function servicesOf({ memberships, services }: State, person: Person): Service[] {
  return memberships
    .of(person, "service")
    .filter(({ roles }) => roles.isSpecialist)
    .flatMap(({ organisation }) => services.withId(organisation.id) ?? []);
}
