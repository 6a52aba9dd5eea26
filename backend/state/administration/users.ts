/*
 * Finds users for administrators and describes them, briefly as a row of a list or in full for one
 * person. The full description builds on the row and adds the places where they work and the
 * rights they hold. Both read the person's memberships afresh and change nothing.
 */
import type {
  AdministrativeRights,
  ClinicalEntity,
  OrganisationUserEntry,
} from "../../../src/js/common/records/administration/OrganisationUser";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { describeAccount } from "../people/accounts";
import type { Membership } from "../people/memberships";
import { isSame } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { organisationsUnder } from "./organisationTree";
import { hasPower } from "./powerOverUsers";
import { numberIn } from "./userAccounts";
import { administers, rightsHeldBy } from "./userRights";

/**
 * The id comes as text and is compared as a number; an unknown one ends in a 404 instead of
 * `undefined`, so callers need no check.
 */
export function userWithId({ people }: State, id: string): Person {
  const person = people.withId(Number(id));
  if (!person) throw new Refusal(404, "There is no such user.");
  return person;
}

/** Those of an organisation and of all below it; without a key everybody, also those who belong nowhere. */
export function searchUsers(state: State, key: string, keyword: string): Person[] {
  // Brought into the form in which numbers are saved: "+4477" finds those with "077". An empty
  // keyword becomes "", which is part of any number.
  const number = numberIn(keyword) ?? "";
  // `undefined` means no limit by place, while an empty list would let nobody through.
  const places = key ? organisationsUnder(state, key) : undefined;
  return state.people
    .list()
    .filter(
      (person) =>
        !places ||
        state.memberships.of(person).some(({ organisation }) => places.some((place) => isSame(place, organisation))),
    )
    .filter(
      ({ fullname, username, phoneNumber }) => fitsSearch(keyword, fullname, username) || phoneNumber?.includes(number),
    )
    .toSorted((one, other) => one.fullname.localeCompare(other.fullname, "en"));
}

/** A row of that list. */
export function describeUserRow({ memberships }: State, person: Person): OrganisationUserEntry {
  // `archived` is taken out here because the row tells the opposite, as `enabled`.
  const { archived, ...account } = describeAccount(person);
  const places = memberships.of(person);
  // Belonging to a place of this kind is not enough: the same membership must also carry
  // administration.
  const administersAny = (kind: Membership["organisation"]["kind"]) =>
    places.some((membership) => membership.organisation.kind === kind && administers(membership));
  return {
    ...account,
    username: person.username,
    enabled: !archived,
    isDoctor: places.some(({ roles }) => roles.isDoctor),
    isSpecialist: places.some(({ roles }) => roles.isSpecialist),
    isPracticeAdmin: administersAny("practice"),
    isServiceAdmin: administersAny("service"),
    isCcgAdmin: administersAny("ccg"),
    isSystemAdmin: hasPower(person),
  };
}

export function describeUser(state: State, person: Person): OrganisationUserEntry {
  const { firstName, introduction } = person.profile;
  const row = describeUserRow(state, person);
  const places = state.memberships.of(person);
  // A membership as both doctor and specialist appears in both lists; one as neither can show up
  // among the permissions alone.
  const practices = places.filter(({ roles }) => roles.isDoctor);
  const departments = places.filter(({ roles }) => roles.isSpecialist);
  // Role ids of all these places are joined into one list, which no longer tells which place an id
  // came from.
  const rolesAt = (memberships: Membership[]) =>
    memberships.flatMap(({ roles }) => roles.roleIds ?? []).map((id) => ({ id }));
  // The card's fields describe the accepted card, so an idle one shows as null and false. Without
  // a set account type, "Specialist" needs a specialist who is a doctor nowhere; somebody who is
  // both, or neither, counts as "Doctor". System rights form one entry, left out when there are
  // none, and each administered place adds its own.
  return {
    ...row,
    firstName,
    introduction,
    phoneNumber: person.phoneNumber,
    smartCardUuid: person.smartCard?.uuid ?? null,
    canSmartCardAuthentication: person.smartCard !== undefined,
    type: person.accountType ?? (row.isSpecialist && !row.isDoctor ? "Specialist" : "Doctor"),
    practices: practices.map(({ organisation: { id, name, settings } }) => ({
      id,
      name,
      roles: settings?.roles ?? [],
    })),
    practiceRoles: rolesAt(practices),
    departments: departments.map(({ organisation: { id, name, hospitalName } }): ClinicalEntity => {
      // These are the roles that the service has, not those of this person; without a service of
      // that id the list is empty.
      const roles = state.services.withId(id)?.roles ?? [];
      return { id, name, hospitalName, roles: roles.map((role) => ({ id: role.id, name: role.name })) };
    }),
    specialistRoles: rolesAt(departments),
    permissions: [
      ...(person.rights.length > 0 ? [{ type: "system" as const, ...flagsOf(person.rights) }] : []),
      ...places.filter(administers).map(describeRights),
    ],
  };
}

function describeRights(membership: Membership): AdministrativeRights {
  const { kind, id, name, hospitalName } = membership.organisation;
  // Includes sending cases for clinicians, though that is stored as a role. An administrator
  // without single rights still gets an entry, with no flags.
  const rights = flagsOf(rightsHeldBy(membership));
  switch (kind) {
    case "service":
      return { type: "hospitalDepartment", hospitalDepartment: { id, name, hospitalName }, ...rights };
    case "ccg":
      return { type: "ccg", ccg: { id, name }, ...rights };
    default:
      return { type: "practice", practice: { id, name }, ...rights };
  }
}

/**
 * Rights not held are absent rather than false: `["canRead"]` becomes `{ canRead: true }`.
 */
const flagsOf = (rights: readonly `can${string}`[]): Record<`can${string}`, boolean> =>
  Object.fromEntries(rights.map((right) => [right, true]));
