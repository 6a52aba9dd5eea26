import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { demandSystemRight } from "./systemRights";

export const demandUserAdministration = (person: Person): void =>
  demandSystemRight(person, "canManageSystemUsers", "canAdministerSystem");

/** Whoever looks after users could otherwise make anything of themselves. */
export const demandGranting = (person: Person): void =>
  demandSystemRight(person, "canAdministerSystem", "canGrantPermission");

/** Whoever can sign in as somebody else has their rights in the system, too. */
export function demandPowerOver(administrator: Person, person: Person): void {
  // Trying out what is new is no power.
  const hasPower = person.rights.some((right) => right !== "canUseExperimentalFeatures");
  if (hasPower && person !== administrator) demandGranting(administrator);
}

/** Whom the administrator may act as. */
export function personToActAs({ people }: State, administrator: Person, username: string): Person {
  demandUserAdministration(administrator);
  const person = people.named(username);
  if (!person) throw new Refusal(404, "There is no such user.");
  demandPowerOver(administrator, person);
  if (person.isDisabled) throw new Refusal(400, "This account is disabled.");
  return person;
}
