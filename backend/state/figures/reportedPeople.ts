import type { ReportedPerson } from "../../../src/js/common/records/AnalyticsResult";
import type { Membership } from "../people/memberships";
import type { OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Chosen, CountedCase } from "./countedCases";

type Reported = Pick<Membership, "person" | "roles" | "hasLeft"> & {
  /** They answer cases or refer them, or have done so. */
  isClinician: boolean;
};

/** Everybody who works there or has done so. Where leaving is not remembered, their cases still tell of them. */
export function peopleAt({ memberships }: State, organisation: OrganisationKey, cases: CountedCase[]): Reported[] {
  const busy = new Set(cases.flatMap(({ person }) => person ?? []));
  const known = memberships.everAt(organisation);
  const gone = [...busy].filter((person) => !known.some((each) => each.person === person));
  return [
    ...known.map(({ person, roles, hasLeft }) => ({
      ...{ person, roles, hasLeft },
      isClinician: Boolean(roles.isSpecialist || roles.isDoctor) || busy.has(person),
    })),
    ...gone.map((person) => ({ person, roles: {}, hasLeft: true, isClinician: true })),
  ];
}

export function describeReported({ person, roles, hasLeft }: Reported): ReportedPerson {
  const { id, fullname, profile, photo, version, barred } = person;
  return {
    id,
    fullname,
    surname: profile.surname,
    introduction: roles.jobTitle ?? profile.introduction ?? undefined,
    roles: roles.roleIds?.map((roleId) => ({ id: roleId })) ?? [],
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
    .filter(({ person, isClinician }) => isClinician && (!chosen || chosen.has(person.id)))
    .map((each) => {
      const { fullname: doctor = "", introduction } = describeReported(each);
      return { doctor, introduction, [figure]: measure(each.person) } as Figured<Figure>;
    });
}
