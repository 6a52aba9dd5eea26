import type { CasePerson } from "../../../src/js/common/records/cases/CaseRecord";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import { type OrganisationKey, serviceKey } from "./organisations";
import type { Person } from "./people";

/** At the service that is asked, whatever else they do, and even if they have left it since. */
export function describeSpecialist(state: State, person: Person, choice: Choice | undefined): CasePerson {
  return describeClinician(state, person, choice && serviceKey(choice.service));
}

/**
 * A person as those who share a case with them get to know them: at the place for which they work on it. Where there is
 * no case, that is the first one that they joined.
 */
export function describeClinician(state: State, person: Person, place?: OrganisationKey): CasePerson {
  const { introduction, qualification, professionalId, professionalIdType, profile } = person.profile;
  const workplace = (place && state.organisations.find(place)) ?? state.memberships.of(person)[0]?.organisation;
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
    location: workplace?.location,
    company: workplace?.hospitalName ?? workplace?.name,
    hasAvatar: person.photo !== undefined,
    version: person.version,
  };
}
