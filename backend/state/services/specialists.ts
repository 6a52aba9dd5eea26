import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { Roles } from "../people/memberships";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Service } from "./services";

/** Those who answer for the service: behind a closed account nobody does. */
export function specialistsAt({ memberships, services }: State, { id }: Pick<Service, "id">): Person[] {
  return memberships
    .at(serviceKey({ id }))
    .filter(({ person }) => person.canSignIn)
    .filter(({ roles }) => roles.isSpecialist && !lacksRole(services.withId(id), roles))
    .map(({ person }) => person);
}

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
