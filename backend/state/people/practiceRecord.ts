/*
 * Turns a practice into the record that one of its members reads. The viewer's own membership
 * opens the way: it yields the practice, and its rights are spread into the record, so two members
 * can get different answers. The people of the practice are then split by the doctor role into two
 * lists with entries of the same shape.
 */
import type { PracticeRecord, PracticeUserEntry } from "../../../src/js/common/records/PracticeRecord";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Membership } from "./memberships";
import type { Person } from "./people";

/** A practice as one of its people sees it, with what they may do there. */
export function describePractice(state: State, viewer: Person, practiceId: string): PracticeRecord {
  const membership = state.memberships.find(viewer, { kind: "practice", id: Number(practiceId) });
  if (!membership) throw new Refusal(403, "You do not work for this practice.");
  const { organisation: practice, rights } = membership;
  const { id, name, odsCode, address, reportEmailAddress, directDialNumber, logo, location } = practice;
  // Feeds both lists, whose filters are opposites: a doctor who also manages the practice appears
  // once, among the doctors.
  const people = state.memberships.at(practice);
  return {
    ...rights,
    ...{ id, name, odsCode, address, reportEmailAddress, directDialNumber },
    lat: location?.lat,
    lng: location?.lng,
    picture: logo && { id: logo.id },
    doctors: people.filter(({ roles }) => roles.isDoctor).map(describeColleague),
    admins: people.filter(({ roles }) => !roles.isDoctor).map(describeColleague),
    forms: practice.forms ?? [],
    questionnaireForms: practice.questionnaireForms ?? [],
  };
}

/**
 * The rights spread here are the colleague's own, not the viewer's; a field named after them wins
 * over a right of the same name.
 */
function describeColleague({ person, roles, rights }: Membership): PracticeUserEntry {
  const { id, fullname, username, profile, photo, version, isOnboarded } = person;
  return {
    ...rights,
    id,
    fullname,
    firstName: profile.firstName,
    surname: profile.surname,
    email: username,
    introduction: profile.introduction,
    professionalIdType: profile.professionalIdType,
    professionalId: profile.professionalId,
    isDoctor: roles.isDoctor === true,
    isManager: roles.isAdmin === true,
    hasAvatar: photo !== undefined,
    version,
    onboarded: isOnboarded,
  };
}
