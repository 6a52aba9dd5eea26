import dayjs from "dayjs";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { isSecureAddress } from "../cases/caseMails";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { isAwaited } from "./newcomers";
import type { OrganisationKey } from "./organisations";
import { PasswordLock } from "./PasswordLock";
import type { Person, Profile } from "./people";

export type NewAccount = { email: string; firstName: string; surname: string } & Pick<
  Profile,
  "introduction" | "professionalIdType" | "professionalId"
>;

/** For somebody whom nobody here works with; its owner sets it up. */
export function createAccount(state: State, { email, ...profile }: NewAccount): Person {
  if (!profile.firstName || !profile.surname) throw new Refusal(400, "Please enter the whole name.");
  if (!isSecureAddress(email)) throw new Refusal(400, "This is not a valid NHS mailbox.");
  const known = state.people.named(email);
  if (!known) return state.people.add(email, undefined, { profile });
  if (known.isOnboarded || isAwaited(state, known)) throw new Refusal(409, "Somebody has this address already.");
  return Object.assign(known, { profile, invited: undefined, invitationDue: undefined, isReminded: false });
}

/** As those see it who look after the person. */
export function describeAccount(person: Person) {
  const { id, username, fullname, profile, photo, version, isOnboarded, invited, isReminded, isDisabled } = person;
  return {
    id,
    fullname,
    surname: profile.surname,
    email: username,
    hasAvatar: photo !== undefined,
    version,
    onboarded: isOnboarded,
    lastInvitationDate: invited ? dayjs(invited).format(SHOWN_DATE) : null,
    sendOnBoardingReminder: isReminded,
    locked: !isDisabled && person.passwordLock.isClosed,
    archived: isDisabled,
  };
}

/** A disabled account locks like any other, but nobody needs to hear of it. */
export function noteWrongPassword(state: State, person: Person): void {
  const isLockedNow = person.passwordLock.fail();
  if (!isLockedNow || person.isDisabled) return;
  state.journal.record({ event: "account_locked", person });
  tellManagers(state, person, "userLockedAddedReminder", `${person.fullname} has been locked out of Vornalix.`);
}

/** Tells whether it was locked; a disabled account stays so. */
export function unlock({ journal }: State, person: Person): boolean {
  if (person.isDisabled || !person.passwordLock.hasClosed) return false;
  person.passwordLock = new PasswordLock();
  journal.record({ event: "account_unlocked", person });
  return true;
}

const DAY = 24 * 60 * 60_000;
const UNLOCKED_A_DAY = 5;

/** Somebody who looks after the person does it. Whoever could do so without end could guess the password without end. */
export function unlockForOwner(state: State, person: Person): boolean {
  person.unlocked = person.unlocked.filter((at) => Date.now() - at < DAY);
  if (person.passwordLock.isClosed && person.unlocked.length >= UNLOCKED_A_DAY) throw new Refusal(400, UNLOCKED_OFTEN);
  const wasLocked = unlock(state, person);
  if (wasLocked) person.unlocked.push(Date.now());
  return wasLocked;
}

const UNLOCKED_OFTEN = [
  "This account has been unlocked too often today.",
  "It opens by itself 15 minutes after it was locked, or with a new password.",
].join(" ");

/** They are open again by then: this notes it. */
export function endLocks(state: State): void {
  for (const person of state.people.list()) if (!person.passwordLock.isClosed) unlock(state, person);
}

/** Those of the person's practices, or of the named ones, who wish to hear of this. */
export function tellManagers(
  { memberships, outbox }: State,
  person: Person,
  wish: "newUserAddedReminder" | "userLockedAddedReminder",
  text: string,
  practices: OrganisationKey[] = memberships.of(person, "practice").map(({ organisation }) => organisation),
): void {
  const colleagues = practices.flatMap((practice) => memberships.at(practice));
  const managers = colleagues.filter(
    ({ person: { id, canSignIn }, roles }) => roles[wish] && canSignIn && id !== person.id,
  );
  for (const to of new Set(managers.map(({ person: { username } }) => username))) {
    outbox.send({ by: "email", to, subject: "Your practice's users", text });
  }
}
