/*
 * Decides who belongs to a practice and what they may do there. Permission levels are not stored
 * as such but read off a membership's roles and rights, and LEVELS says which of these come and go
 * with each. Whatever takes a userId finds the membership through colleagueIn first, so an
 * outsider's id ends in a 404. New roles and rights pass through `change`, which stores them,
 * reports the person as changed and writes the log. createColleague builds on addColleague, which
 * gives the levels one by one.
 */
import { createAccount, type NewAccount, tellManagers, unlockForOwner } from "../people/accounts";
import type { Membership, Rights, Roles } from "../people/memberships";
import { invite } from "../people/newcomers";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import { closeToNewcomer } from "./closedServices";
import { type Managing, noteChange } from "./settings";

/** Everybody has one at least, or no list of the practice's people would show them. */
export type Level = "Clinician" | "Admin" | "Secretary";

type Place = { roles?: Roles; rights?: Rights };
type Holder = Pick<Membership, "roles" | "rights">;

/** What goes with a level comes and leaves with it. */
const LEVELS: Record<Level, { isHeld(holder: Holder): boolean; given: Place; taken: Place }> = {
  Clinician: {
    isHeld: ({ roles }) => roles.isDoctor === true,
    given: { roles: { isDoctor: true } },
    taken: { roles: { isDoctor: false } },
  },
  Admin: {
    // The role alone tells who holds this level, but mustLeaveAdministrator looks for canWrite.
    // Both have to be given and taken together, or the two would disagree on who is an
    // administrator.
    isHeld: ({ roles }) => roles.isAdmin === true,
    given: { roles: { isAdmin: true }, rights: { canRead: true, canWrite: true } },
    taken: {
      roles: { isAdmin: false, newUserAddedReminder: false, userLockedAddedReminder: false },
      rights: { canRead: false, canWrite: false },
    },
  },
  Secretary: {
    // This level has no role of its own; the right is the level. Losing it also takes
    // isDoctorAssistant away, which letSendForClinicians gives to secretaries alone.
    isHeld: ({ rights }) => rights.canManageDraftCases === true,
    given: { rights: { canManageDraftCases: true } },
    taken: { rights: { canManageDraftCases: false }, roles: { isDoctorAssistant: false } },
  },
};

export const levelsOf = (holder: Holder): Level[] =>
  (Object.keys(LEVELS) as Level[]).filter((level) => LEVELS[level].isHeld(holder));

/** Of the practice; an id as a request brings it. */
export function colleagueIn({ state, practice }: Managing, userId: string): Membership {
  // The ids are compared as text: 17 matches "17" but not "017".
  const found = state.memberships.at(practice).find(({ person }) => String(person.id) === userId);
  if (!found) throw new Refusal(404, "This person does not belong to the practice.");
  return found;
}

export function giveLevel(managing: Managing, userId: string, level: Level, isGiven: boolean): void {
  const membership = colleagueIn(managing, userId);
  const { isHeld, given, taken } = LEVELS[level];
  // Asking for what is already so leaves no log entry and skips the checks below, so taking a
  // level that somebody does not hold is no error.
  if (isHeld(membership) === isGiven) return;
  // The level is held at this point, so a count of 1 means that it is the last. Of Clinician and
  // Secretary either may go, but then the other has to stay.
  if (!isGiven && levelsOf(membership).length === 1) {
    throw new Refusal(400, "Please select at least one permission level.");
  }
  // This has to come before the change, so that a refusal leaves the membership as it was.
  if (level === "Admin" && !isGiven) mustLeaveAdministrator(managing, membership);
  if (level === "Clinician" && isGiven) closeToNewcomer(managing, membership.person);
  change(
    managing,
    membership.person,
    isGiven ? given : taken,
    `${isGiven ? "has" : "no longer has"} the permission level ${level}`,
  );
}

/** Without one nobody could look after the practice, nor let in anybody who can. */
function mustLeaveAdministrator({ state, practice }: Managing, { person: leaving }: Membership): void {
  // People are told apart by identity, not by id, so this relies on both memberships and members
  // giving the same object for a person.
  const others = state.memberships.members(practice).filter((person) => person !== leaving);
  if (others.some((person) => state.memberships.find(person, practice)?.rights.canWrite)) return;
  throw new Refusal(400, "This is the practice's last administrator. Please make somebody else one first.");
}

/** Those that go beyond the levels. */
const RIGHTS = {
  canReport: "see the practice's figures",
  canConfigureReferralForms: "design its forms",
  canManageHistoricalCases: "manage its historical cases",
} satisfies Partial<Record<keyof Rights, string>>;

export function giveRight(managing: Managing, userId: string, right: keyof typeof RIGHTS, isGiven: boolean): void {
  const { person, rights } = colleagueIn(managing, userId);
  // A right that was never set counts as not given, so taking it changes and logs nothing.
  if ((rights[right] === true) === isGiven) return;
  change(managing, person, { rights: { [right]: isGiven } }, `${isGiven ? "may" : "may no longer"} ${RIGHTS[right]}`);
}

export function letSendForClinicians(managing: Managing, userId: string, isGiven: boolean): void {
  const membership = colleagueIn(managing, userId);
  // Only giving needs the level; the right can be taken from anybody in the practice.
  if (isGiven && !LEVELS.Secretary.isHeld(membership)) throw new Refusal(400, "This is a secretary's right.");
  if ((membership.roles.isDoctorAssistant === true) === isGiven) return;
  const words = `${isGiven ? "may" : "may no longer"} send cases on behalf of a clinician`;
  change(managing, membership.person, { roles: { isDoctorAssistant: isGiven } }, words);
}

export function changeReminders(
  managing: Managing,
  userId: string,
  reminders: Required<Pick<Roles, "newUserAddedReminder" | "userLockedAddedReminder">>,
): void {
  const membership = colleagueIn(managing, userId);
  const { newUserAddedReminder, userLockedAddedReminder } = reminders;
  // Switching both off is open to everybody, as it asks for no news.
  if ((newUserAddedReminder || userLockedAddedReminder) && !LEVELS.Admin.isHeld(membership)) {
    throw new Refusal(400, "Only administrators hear of their colleagues.");
  }
  // A reminder that is off leaves false here, which the filter drops. Both give "is told of new
  // users and of locked ones", neither gives "is told of nothing".
  const news = [newUserAddedReminder && "new users", userLockedAddedReminder && "locked ones"].filter(Boolean);
  change(managing, membership.person, { roles: reminders }, `is told of ${news.join(" and of ") || "nothing"}`);
}

function change(managing: Managing, person: Person, place: Place, words: string): void {
  const { state, practice } = managing;
  state.memberships.change(person, practice, place);
  state.changed(person);
  noteChange(managing, `${person.fullname} ${words}`);
}

export type NewPlace = { levels: Level[]; sendsForClinicians: boolean };

/** Somebody who has an account; they keep what they are there already. */
export function addColleague(managing: Managing, person: Person, { levels, sendsForClinicians }: NewPlace): void {
  const { state, practice } = managing;
  // Refused before the person joins, since the loop below would give nothing and leave a member
  // without a level.
  if (levels.length === 0) throw new Refusal(400, "Please select at least one permission level.");
  const isNew = !state.memberships.find(person, practice);
  if (isNew) {
    // The membership has to exist before the levels are given, because giveLevel looks for it
    // through colleagueIn.
    state.memberships.add(person, practice, {});
    noteChange(managing, `${person.fullname} belongs to the practice`);
    tellManagers(state, person, "newUserAddedReminder", `${person.fullname} has joined ${practice.name}.`, [practice]);
  }
  const userId = String(person.id);
  // Levels are only added: a Clinician who is added with Admin alone ends up with both.
  for (const level of levels) giveLevel(managing, userId, level, true);
  // This has to follow the levels, as it refuses whoever is not a secretary yet. False takes
  // nothing away from somebody who has the right already.
  if (sendsForClinicians) letSendForClinicians(managing, userId, true);
}

/** Nobody knew them before. `invitationDue` is the time from which they can set up the account; absent, it is now. */
export function createColleague(
  managing: Managing,
  account: NewAccount,
  place: NewPlace,
  invitationDue?: number,
): Person {
  // addColleague checks this too, but only after createAccount; without the check here a refusal
  // would leave an account that belongs to no practice.
  if (place.levels.length === 0) throw new Refusal(400, "Please select at least one permission level.");
  const person = createAccount(managing.state, account);
  addColleague(managing, person, place);
  // With a time, no invitation is sent here and the time is only kept on the person.
  if (invitationDue) person.invitationDue = invitationDue;
  else inviteColleague(managing, String(person.id));
  return person;
}

export function inviteColleague(managing: Managing, userId: string): void {
  const { person } = colleagueIn(managing, userId);
  invite(managing.state, person);
  noteChange(managing, `${person.fullname} is invited to set up the account`);
}

export function unlockColleague(managing: Managing, userId: string): void {
  const { person } = colleagueIn(managing, userId);
  // Logged only if unlockForOwner reports success.
  if (unlockForOwner(managing.state, person)) noteChange(managing, `${person.fullname} is unlocked`);
}

/** The practice still lists them, as what they were. */
export function removeColleague(managing: Managing, userId: string): void {
  const { state, practice } = managing;
  const membership = colleagueIn(managing, userId);
  // This runs for everybody who is removed, not just administrators: somebody else with canWrite
  // has to remain. It comes first, so that a refusal leaves membership and sessions untouched.
  mustLeaveAdministrator(managing, membership);
  const { person } = membership;
  state.memberships.retire(person, practice);
  state.sessions.leave(person, practice);
  state.changed(person);
  noteChange(managing, `${person.fullname} is removed from the practice`);
}
