import type { ReportedPerson } from "../../../src/js/common/records/AnalyticsResult";
import type { Membership } from "../people/memberships";
import type { OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Chosen, CountedCase } from "./countedCases";

type Reported = Pick<Membership, "person" | "roles" | "hasLeft">;

/** Everybody who works there or has done so. Where leaving is not remembered, their cases still tell of them. */
export function peopleAt({ memberships }: State, organisation: OrganisationKey, cases: CountedCase[]): Reported[] {
  const known = memberships.everAt(organisation);
  const others = new Set(cases.flatMap(({ person }) => person ?? []));
  for (const { person } of known) others.delete(person);
  const gone = { roles: { isSpecialist: true, isDoctor: true }, hasLeft: true };
  return [...known, ...[...others].map((person) => ({ person, ...gone }))];
}

export function describeReported({ person, roles, hasLeft }: Reported): ReportedPerson & { isSpecialist: boolean } {
  const { id, fullname, profile, photo, version, barred } = person;
  return {
    id,
    name: fullname,
    fullname,
    surname: profile.surname,
    introduction: roles.jobTitle ?? profile.introduction ?? undefined,
    roles: roles.roleIds?.map((roleId) => ({ id: roleId })) ?? [],
    isSpecialist: roles.isSpecialist === true,
    isDoctor: roles.isDoctor === true,
    removed: hasLeft === true,
    archived: barred === "accountDisabled",
    hasAvatar: photo !== undefined,
    version,
  };
}

type Figured<Figure extends string> = { doctor: string; introduction?: string } & Record<Figure, number>;

/** A number for each of the people chosen. */
export function byPerson<Figure extends string>(
  people: Reported[],
  { people: chosen }: Chosen,
  figure: Figure,
  measure: (person: Person) => number,
): Figured<Figure>[] {
  return people
    .filter(({ person, roles }) => (roles.isSpecialist || roles.isDoctor) && (!chosen || chosen.has(person.id)))
    .map((each) => {
      const { fullname: doctor = "", introduction } = describeReported(each);
      return { doctor, introduction, [figure]: measure(each.person) } as Figured<Figure>;
    });
}
