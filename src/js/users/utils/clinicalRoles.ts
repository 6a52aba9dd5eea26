import type { ClinicalEntity, OrganisationUserEntry } from "../../common/records/administration/OrganisationUser";
import { isPractice, placelessKey, practiceKey, serviceKey } from "./organisationTree";

/** The practice or service with this key, if the user belongs there. */
export function clinicalEntityAt(user: OrganisationUserEntry, key: string): ClinicalEntity | undefined {
  const [organisations = [], keyOf] = isPractice(key) ? [user.practices, practiceKey] : [user.departments, serviceKey];
  return organisations.find(({ id }) => keyOf(id) === placelessKey(key));
}

/** Ids, as selects have them, of what the user can be called as at the organisation with this key. */
export function clinicalRolesAt(user: OrganisationUserEntry, key: string): string[] {
  const held = (isPractice(key) ? user.practiceRoles : user.specialistRoles) ?? [];
  const offered = clinicalEntityAt(user, key)?.roles ?? [];
  return held.filter(({ id }) => offered.some((role) => role.id === id)).map(({ id }) => String(id));
}
