import { createAccount } from "../people/accounts";
import { PasswordLock } from "../people/PasswordLock";
import type { Person } from "../people/people";
import { isAddressOfOther, saveProfileOf } from "../people/personnel";
import { withoutBlanks } from "../people/phonePins";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { OneTimeCode, randomToken } from "../secrets";
import { demandPowerOver, mustLeaveAdministrator } from "./powerOverUsers";
import type { Administering } from "./userRights";

export const USER_FIELDS = ["username", "phoneNumber", "firstName", "surname", "smartCardUuid"] as const;

export type UserFields = Record<(typeof USER_FIELDS)[number], string>;

/** PINs for a new password go to British numbers without their country's code. */
export const numberIn = (typed: string): string | null => withoutBlanks(typed).replace(/^\+44/, "0") || null;

const MOBILE_NUMBER = /^\+?\d{10,15}$/;

/** Nobody works with them yet, and nobody has invited them. */
export function createUser(state: State, { username, firstName, surname, phoneNumber }: UserFields): Person {
  const email = username.trim();
  if (state.people.named(email)) throw new Refusal(409, "Somebody has this address already.");
  const number = checkedNumber(phoneNumber);
  const person = createAccount(state, { email, firstName: firstName.trim(), surname: surname.trim() });
  person.phoneNumber = number;
  return person;
}

/** All that came, or nothing when one field is refused. */
export function saveUser({ state, administrator, person }: Administering, fields: UserFields): void {
  const [firstName, surname] = [fields.firstName.trim(), fields.surname.trim()];
  if (!firstName || !surname) throw new Refusal(400, "Please enter the whole name.");
  if (isAddressOfOther(state, person, fields.username)) throw new Refusal(409, "Somebody has this address already.");
  const phoneNumber = checkedNumber(fields.phoneNumber);
  const { smartCard } = person;
  const uuid = fields.smartCardUuid.trim() || undefined;
  const isOther = uuid && state.people.list().some((each) => each !== person && hasCard(each, uuid));
  if (smartCard && isOther) throw new Refusal(400, "Somebody else signs in with this smart card.");
  if (phoneNumber !== person.phoneNumber || (smartCard && smartCard.uuid !== uuid)) {
    demandPowerOver(administrator, person);
  }
  saveProfileOf(state, administrator, person, { email: fields.username, firstName, surname });
  person.phoneNumber = phoneNumber;
  if (smartCard) smartCard.uuid = uuid;
}

/** Also one that is not accepted at present: it may be again. */
const hasCard = ({ smartCard, idleSmartCard }: Person, uuid: string): boolean =>
  smartCard?.uuid === uuid || idleSmartCard?.uuid === uuid;

function checkedNumber(typed: string): string | null {
  const number = numberIn(typed);
  if (number && !MOBILE_NUMBER.test(number)) throw new Refusal(400, "This is not a mobile number.");
  return number;
}

/** Whoever is disabled is out at once, wherever they are signed in. */
export function toggleAccount({ state, administrator, person }: Administering): void {
  if (person === administrator) throw new Refusal(403, "Nobody disables their own account.");
  mustLeaveAdministrator(state, person, { canSignIn: false });
  // Before the channel closes: open pages ask who is signed in, and learn that nobody is.
  state.changed(person);
  person.barred = person.isDisabled ? undefined : "accountDisabled";
  person.passwordLock = new PasswordLock();
  if (person.isDisabled) state.sessions.endAll(person);
}

/** A card that is no longer accepted is the same one when it is accepted again. */
export function toggleSmartCard({ state, administrator, person }: Administering): void {
  demandPowerOver(administrator, person);
  const { smartCard, idleSmartCard = { number: `555${String(person.id).padStart(9, "0")}`, roles: [] } } = person;
  person.smartCard = smartCard ? undefined : idleSmartCard;
  person.idleSmartCard = smartCard;
  state.changed(person);
}

/** Its PIN shows that the right one has arrived. */
export function sendTest({ outbox }: State, by: "call" | "text", typed: string) {
  const to = numberIn(typed);
  if (!to || !MOBILE_NUMBER.test(to)) return { success: false, error: "This is not a mobile number." };
  const { digits: pin } = new OneTimeCode();
  outbox.send({ by, to, text: `This is a test from Vornalix. Its ID is ${pin}.`, code: pin });
  return { success: true, pin, id: randomToken() };
}
