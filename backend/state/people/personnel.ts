import type { UserEntry } from "../../../src/js/common/records/people/UserEntry";
import type { User } from "../../../src/js/common/records/people/UserRecord";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import type { Fields } from "../../fields";
import { demandPowerOver } from "../administration/powerOverUsers";
import { administersUsers } from "../administration/systemRights";
import { isSecureAddress } from "../cases/caseMails";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { describeClinician } from "./clinicianRecord";
import { invite } from "./newcomers";
import type { OrganisationKind } from "./organisations";
import type { Person } from "./people";
import { ABOUT, saveProfile } from "./profile";
import { userEntry } from "./userEntry";

/** Somebody who works at a service or practice whose people this manager looks after; some look after everybody. */
export function personManagedBy({ people, memberships }: State, manager: Person, id: string): Person {
  const person = people.withId(Number(id));
  if (person && administersUsers(manager)) return person;
  const managed = memberships.of(manager).filter(({ rights }) => rights.canWrite);
  if (!person || !managed.some(({ organisation }) => memberships.find(person, organisation))) {
    throw new Refusal(403, "This person does not belong to an organisation that you manage.");
  }
  return person;
}

/** The rest of a profile is its owner's alone. */
export function saveProfileOf(state: State, manager: Person, person: Person, changes: Fields): void {
  const allowed = Object.entries(changes).filter(([name]) => ["avatar", ...ABOUT].includes(name));
  const { email } = changes;
  const address = typeof email === "string" ? email.trim().toLowerCase() : person.username;
  const isNewAddress = address !== person.username;
  if (isNewAddress) {
    demandPowerOver(manager, person);
    demandWholeCare(state, manager, person);
  }
  if (isNewAddress && !isSecureAddress(address)) throw new Refusal(400, "This is not a valid NHS mailbox.");
  // It may refuse them as well: nothing has changed until then.
  saveProfile(state.people, person, Object.fromEntries(allowed));
  if (isNewAddress) changeAddress(state, manager, person, address);
  state.changed(person);
}

/** Whoever reads the mails to an address opens its account, with all that its owner does at other organisations. */
function demandWholeCare({ memberships }: State, manager: Person, person: Person): void {
  if (administersUsers(manager)) return;
  const isManaged = memberships
    .of(person)
    .every(({ organisation }) => memberships.find(manager, organisation)?.rights.canWrite);
  if (!isManaged) throw new Refusal(403, "This person also belongs to an organisation that you do not manage.");
}

export function isAddressOfOther({ people }: State, person: Person, email: string): boolean {
  const owner = people.named(email);
  return owner !== undefined && owner !== person;
}

/** They sign in with it, too. The former mailbox hears of it as well: it may be the only one that its owner reads. */
function changeAddress(state: State, manager: Person, person: Person, email: string): void {
  const former = person.username;
  person.moveTo(email);
  state.accountLinks.withdraw(person);
  const text = [
    `${manager.fullname} has changed the address with which ${person.fullname} signs in to Vornalix`,
    `from ${former} to ${email}. If this is not right, please tell Vornalix support at once.`,
  ].join(" ");
  for (const to of [former, email]) {
    state.outbox.send({ by: "email", to, subject: "A new address for signing in to Vornalix", text });
  }
  // Newcomers still need a link to set up their account.
  if (person.invited !== undefined && !person.isOnboarded && !person.isDisabled) invite(state, person);
}

export function describeProfile(state: State, person: Person): User {
  const { memberships } = state;
  const { firstName, surname } = person.profile;
  const { name: _name, email: _email, location: _location, ...about } = describeClinician(state, person);
  const roles = memberships.of(person).map((membership) => membership.roles);
  const organisations = (kind: OrganisationKind) =>
    memberships.of(person, kind).map(({ organisation }) => ({
      id: organisation.id,
      name: organisation.name,
      hospitalName: organisation.hospitalName,
    }));
  return {
    ...about,
    username: person.username,
    firstName,
    surname,
    isDoctor: roles.some(({ isDoctor }) => isDoctor),
    isDoctorAssistant: roles.some(({ isDoctorAssistant }) => isDoctorAssistant),
    isSpecialist: roles.some(({ isSpecialist }) => isSpecialist),
    practices: organisations("practice"),
    managingServices: organisations("service"),
  };
}

/** For managers, who look for people of other organisations as well. */
export function searchPeople({ people, memberships }: State, manager: Person, keyword: string): UserEntry[] {
  if (!memberships.of(manager).some(({ rights }) => rights.canWrite)) throw new Refusal(403, "You manage nobody.");
  if (!keyword.trim()) return [];
  return people
    .list()
    .filter(({ fullname, username }) => fitsSearch(keyword, fullname, username))
    .map((person) => ({
      ...userEntry(person),
      practices: memberships.of(person, "practice").map(({ organisation: { id, name } }) => ({ id, name })),
    }));
}
