import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { administersUsers, demandSystemRight, demandUserAdministration, hasSystemRight } from "./systemRights";

const GRANTING = ["canAdministerSystem", "canGrantPermission"] as const;

/** Whoever looks after users could otherwise make anything of themselves. */
export const demandGranting = (person: Person): void => demandSystemRight(person, ...GRANTING);

type Power = Pick<Person, "rights" | "canSignIn">;

/** They do it where the system's users are looked after. */
const givesRights = (person: Power): boolean =>
  person.canSignIn && administersUsers(person) && hasSystemRight(person, ...GRANTING);

/** Before somebody is changed: once nobody gives rights in the system, nobody ever could again. */
export function mustLeaveAdministrator({ people }: State, person: Person, change: Partial<Power>): void {
  const { rights, canSignIn } = person;
  if (!givesRights(person) || givesRights({ rights, canSignIn, ...change })) return;
  if (people.list().some((other) => other !== person && givesRights(other))) return;
  throw new Refusal(400, "Nobody else gives rights in the system. Another System Administrator is needed first.");
}

/** Trying out what is new is none. */
export const hasPower = ({ rights }: Person): boolean => rights.some((right) => right !== "canUseExperimentalFeatures");

/** Whoever can sign in as somebody else has their rights in the system, too. */
const needsGranting = (administrator: Person, person: Person): boolean => hasPower(person) && person !== administrator;

export function demandPowerOver(administrator: Person, person: Person): void {
  if (needsGranting(administrator, person)) demandGranting(administrator);
}

/** Also while they do so: the rights of either may change meanwhile. */
export const mayActAs = (administrator: Person, person: Person): boolean =>
  administersUsers(administrator) &&
  (!needsGranting(administrator, person) || hasSystemRight(administrator, ...GRANTING));

/** Whom the administrator may act as. */
export function personToActAs({ people }: State, administrator: Person, username: string): Person {
  demandUserAdministration(administrator);
  const person = people.named(username);
  if (!person) throw new Refusal(404, "There is no such user.");
  demandPowerOver(administrator, person);
  if (person.isDisabled) throw new Refusal(400, "This account is disabled.");
  return person;
}
