import type { ReportedPerson } from "../../../src/js/common/records/figures/AnalyticsResult";
import type { Membership } from "../people/memberships";
import type { OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Chosen, CountedCase } from "./countedCases";

type Reported = Membership & {
  /** They answer cases or refer them, or have done so. */
  isClinician: boolean;
};

/** Everybody who works there or has done so. */
export function peopleAt({ memberships }: State, organisation: OrganisationKey, cases: CountedCase[]): Reported[] {
  const busy = new Set(cases.flatMap(({ person, turns }) => [person, ...turns.map((turn) => turn.person)]));
  return memberships.everAt(organisation).map((membership) => {
    const { person, roles } = membership;
    return { ...membership, isClinician: Boolean(roles.isSpecialist || roles.isDoctor) || busy.has(person) };
  });
}

export function describeReported({ person, roles, hasLeft }: Reported): ReportedPerson {
  const { id, fullname, profile, photo, version, isDisabled } = person;
  return {
    id,
    fullname,
    surname: profile.surname,
    introduction: roles.jobTitle ?? profile.introduction ?? undefined,
    roles: roles.roleIds?.map((roleId) => ({ id: roleId })) ?? [],
    removed: hasLeft === true,
    archived: isDisabled,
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
    .filter(({ person, isClinician }) => isClinician && (!chosen || chosen.has(person.id)))
    .map((each) => {
      const { fullname: doctor = "", introduction } = describeReported(each);
      return { doctor, introduction, [figure]: measure(each.person) } as Figured<Figure>;
    });
}
