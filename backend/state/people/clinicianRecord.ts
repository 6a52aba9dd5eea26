import type { CasePerson } from "../../../src/js/common/records/cases/CaseRecord";
import type { State } from "../State";
import type { Person } from "./people";

/** A person as those who share a case with them get to know them. */
export function describeClinician(state: State, person: Person): CasePerson {
  const { introduction, qualification, professionalId, professionalIdType, profile } = person.profile;
  const [workplace] = state.memberships.of(person);
  return {
    id: person.id,
    name: person.fullname,
    fullname: person.fullname,
    introduction: introduction ?? undefined,
    qualification,
    professionalId: professionalId ?? undefined,
    professionalIdType: professionalIdType ?? undefined,
    profile,
    email: person.username,
    location: workplace?.organisation.location,
    company: workplace?.organisation.hospitalName ?? workplace?.organisation.name,
    hasAvatar: person.photo !== undefined,
    version: person.version,
  };
}
