import type { Membership, Rights } from "../people/memberships";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";

/** What somebody may do for a practice, or is there. */
export type Standing = keyof Rights | "isDoctorAssistant";

/** One of them is enough. */
export function hasStanding({ roles, rights }: Membership, ...standings: Standing[]): boolean {
  return standings.some((each) => (each === "isDoctorAssistant" ? roles.isDoctorAssistant : rights[each]));
}

/** The practice with this id, as a request brings it, for somebody who has one of these standings there. */
export function practiceManagedBy(
  { memberships }: State,
  manager: Person,
  id: string,
  ...standings: Standing[]
): Organisation {
  const membership = memberships.find(manager, { kind: "practice", id: Number(id) });
  if (!membership || !hasStanding(membership, ...standings)) {
    throw new Refusal(403, "You may not do this for this practice.");
  }
  return membership.organisation;
}
