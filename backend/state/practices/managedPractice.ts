import type { Rights } from "../people/memberships";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";

/** The practice with this id, as a request brings it, for somebody who has one of these rights there. */
export function practiceManagedBy(
  { memberships }: State,
  manager: Person,
  id: string,
  ...rights: (keyof Rights)[]
): Organisation {
  const membership = memberships.find(manager, { kind: "practice", id: Number(id) });
  if (!membership || !rights.some((right) => membership.rights[right])) {
    throw new Refusal(403, "You may not do this for this practice.");
  }
  return membership.organisation;
}
