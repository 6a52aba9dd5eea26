import type { OrganisationUserEntry } from "../../common/records/administration/OrganisationUser";
import { isPractice, placelessKey, practiceKey, serviceKey } from "./organisationTree";

/** Ids, as selects have them, of what the user can be called as at the organisation with this key. */
export function clinicalRolesAt(user: OrganisationUserEntry, key: string): string[] {
  const [organisations = [], held = [], keyOf] = isPractice(key)
    ? [user.practices, user.practiceRoles, practiceKey]
    : [user.departments, user.specialistRoles, serviceKey];
  const offered = organisations.find(({ id }) => keyOf(id) === placelessKey(key))?.roles ?? [];
  return held.filter(({ id }) => offered.some((role) => role.id === id)).map(({ id }) => String(id));
}
