/*
 * Makes somebody a clinician of a practice or a service, takes that away again, or sets their
 * clinical roles. Each exported function branches on the organisation's kind: practices go through
 * the practice modules, and anything else must pass serviceOf, which refuses what is no service.
 * Removal either changes the membership or ends it, depending on what the person still does there.
 */
import { type Organisation, serviceKey } from "../people/organisations";
import { addColleague, levelsOf } from "../practices/practicePeople";
import { giveRoles as givePracticeRoles } from "../practices/practiceRoles";
import { Refusal } from "../Refusal";
import { endDuties, holdersOfOpenCases } from "../services/servicePeople";
import { giveRoles as giveServiceRoles } from "../services/serviceRoles";
import type { Service } from "../services/services";
import { type Administering, administers, leave, managesPractice, tell } from "./userRights";

/** As a clinician of a practice, or a specialist who still has to be given one of the service's roles. */
export function addClinician(administering: Administering, organisation: Organisation): void {
  const { state, administrator, person } = administering;
  if (organisation.kind === "practice") {
    const managing = { state, manager: administrator, practice: organisation };
    addColleague(managing, person, { levels: ["Clinician"], sendsForClinicians: false });
    return;
  }
  // serviceOf comes first, so for an organisation that is neither practice nor service the request
  // is refused before a membership is added.
  const key = serviceKey(serviceOf(administering, organisation));
  // Somebody who already belongs to the service is not added again; a newcomer starts with no
  // rights.
  if (!state.memberships.find(person, key)) state.memberships.add(person, key, {});
  state.memberships.change(person, key, { roles: { isSpecialist: true } });
  state.changed(person);
}

/** What else they do there stays theirs. */
export function removeClinician(administering: Administering, organisation: Organisation): void {
  const { state, person } = administering;
  const membership = state.memberships.find(person, organisation);
  if (!membership) throw new Refusal(404, "This person does not belong to the organisation.");
  if (organisation.kind === "service") {
    const service = serviceOf(administering, organisation);
    // This has to come before endDuties: a refusal then leaves the person's duties as they were.
    if (holdersOfOpenCases(state, service).has(person)) throw new Refusal(400, "There are still incomplete cases.");
    endDuties({ state, service }, person);
  }
  const { rights } = membership;
  const isPractice = organisation.kind === "practice";
  const roles = { ...membership.roles, isDoctor: false, isSpecialist: false, roleIds: [] };
  // The practice's manager finds people by their levels alone.
  if (isPractice) roles.isAdmin ||= managesPractice(rights);
  // For a practice the levels are worked out from the new roles, so what was just taken away does
  // not count. In a service, a specialist who is also its secretary stays with the remaining
  // roles, while one who neither administers it nor is a secretary leaves.
  const isNeeded = isPractice ? levelsOf({ roles, rights }).length > 0 : administers(membership) || roles.isSecretary;
  if (isNeeded) state.memberships.change(person, organisation, { roles });
  else leave(administering, organisation);
  tell(administering, organisation, "is no clinician of the practice any more");
}

export function giveClinicalRoles(administering: Administering, organisation: Organisation, roleIds: string[]): void {
  const { state, administrator, person } = administering;
  const userId = String(person.id);
  if (organisation.kind === "practice") {
    givePracticeRoles({ state, manager: administrator, practice: organisation }, userId, roleIds);
  } else {
    const service = serviceOf(administering, organisation);
    giveServiceRoles({ state, manager: administrator, service }, userId, roleIds);
  }
}

/**
 * The kind is checked before the lookup, which goes by number alone: otherwise a hospital could be
 * taken for a service with the same id.
 */
function serviceOf({ state }: Administering, { kind, id }: Organisation): Service {
  const service = kind === "service" ? state.services.withId(id) : undefined;
  if (!service) throw new Refusal(400, "Nobody sees patients there.");
  return service;
}
