/*
 * Takes somebody from a mailed link to a working password, either as a newcomer setting up an
 * account or as an owner who resets one. The code in the link decides which: invitations and
 * resets are kept apart in the state's account links. The page is described first, then a PIN goes
 * to a phone, and the form that comes back must prove that phone before a password is stored. Both
 * ways end by clearing the guesses counted so far and using up the link. Mistakes in the form come
 * back as answers, while describing a dead link or asking a PIN for it throws.
 */
import type { WelcomeAnswer, WelcomeInvitation } from "../../../src/js/common/records/people/WelcomeInvitation";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { hashPassword } from "../secrets";
import { unlock } from "./accounts";
import { PasswordLock } from "./PasswordLock";
import type { Person } from "./people";
import { withoutBlanks } from "./phonePins";

/**
 * Serves both ways; a reset reads the answers but not the questions, which the account has
 * already.
 */
export type SetUpForm = Record<
  "verificationRequestCode" | "verificationCode" | "password" | "question1" | "answer1" | "question2" | "answer2",
  string
>;

const MIN_PASSWORD_LENGTH = 10;
const TOO_SHORT = `The password needs at least ${MIN_PASSWORD_LENGTH} characters.`;

export function describeLink(state: State, code: string): WelcomeInvitation {
  const newcomer = state.accountLinks.newcomer(code);
  if (newcomer) {
    const { username, phoneNumber } = newcomer;
    // Not what was typed in place of a name where somebody has signed up.
    const fullname = state.people.named(username)?.fullname;
    return { code, username, fullname, phoneNumber: phoneNumber ?? "" };
  }
  const owner = ownerOf(state, code);
  const [first, second] = owner.securityQuestions;
  return {
    code,
    username: owner.username,
    fullname: owner.fullname,
    phoneNumber: owner.phoneNumber ?? "",
    passwordReset: true,
    question1: first?.question,
    question2: second?.question,
  };
}

/** A newcomer may name another number; a new password takes the one that the account knows. */
export function sendPin(state: State, code: string, number: string): string {
  // A newcomer's code settles it at once. For any other, ownerOf throws a 404 unless the code
  // belongs to a reset that is still valid.
  if (!state.accountLinks.newcomer(code) && !isNumberOf(ownerOf(state, code), withoutBlanks(number))) {
    throw new Refusal(403, "This is not the account's number.");
  }
  return state.phonePins.send(number);
}

export function setUpAccount(state: State, code: string, form: SetUpForm): WelcomeAnswer {
  const newcomer = state.accountLinks.newcomer(code);
  if (!newcomer) return { success: false, error: "This invitation is over. Please ask for a new one." };
  const phoneNumber = state.phonePins.provenNumber(form.verificationRequestCode, form.verificationCode);
  if (!phoneNumber) return { success: false, error: "phone" };
  if (form.password.length < MIN_PASSWORD_LENGTH) return { success: false, error: TOO_SHORT };
  const { username, profile } = newcomer;
  const known = state.people.named(username);
  // Links are withdrawn by the identity of their newcomer, so a second invitation to the same
  // username may outlast the first. This keeps it from overwriting an account that has been set up
  // meanwhile.
  if (known?.isOnboarded) return { success: false, error: "This user has an account already." };

  const person = known ?? state.people.add(username, undefined, { profile });
  person.password = hashPassword(form.password);
  person.phoneNumber = phoneNumber;
  person.securityQuestions = [
    { question: form.question1, answer: form.answer1 },
    { question: form.question2, answer: form.answer2 },
  ];
  forgetGuesses(state, person);
  state.accountLinks.use(code, person);
  return { success: true, username: person.username };
}

export function resetPassword(state: State, code: string, form: SetUpForm): WelcomeAnswer {
  const person = state.accountLinks.resetOwner(code);
  if (!person) return { success: false, error: "expired" };
  const error = mistakeIn(state, person, form);
  state.journal.record({ event: error ? "reset_password_failure" : "reset_password_success", person });
  // Only wrong answers use up the link's attempts; an unproven phone or a short password doesn't.
  // With five attempts, the first four wrong answers return "q1" or "q2" and the fifth returns
  // "expired".
  const isWrongAnswer = error === "q1" || error === "q2";
  if (isWrongAnswer && state.accountLinks.noteWrongAnswer(code)) return { success: false, error: "expired" };
  if (error) return { success: false, error };

  person.password = hashPassword(form.password);
  person.forgetDevices();
  forgetGuesses(state, person);
  // Whoever is still signed in under the former password has to sign in again.
  state.sessions.endAll(person);
  state.accountLinks.use(code, person);
  return { success: true, username: person.username };
}

/** Whoever guessed wrongly, guessed the former password, or when there was none: its owner may mistype the new one. */
function forgetGuesses(state: State, person: Person): void {
  // This has to come before the new lock, which has never closed: unlock would then find nothing
  // to journal. The line after it also clears guesses that were too few to close the lock, which
  // unlock leaves alone.
  unlock(state, person);
  person.passwordLock = new PasswordLock();
}

/**
 * The first mistake found is the one told, so the order matters: answers are judged only after the
 * phone is proven, and the password's length only after both answers are right.
 */
function mistakeIn({ phonePins }: State, person: Person, form: SetUpForm): string | undefined {
  const number = phonePins.provenNumber(form.verificationRequestCode, form.verificationCode);
  if (!number || !isNumberOf(person, number)) return "phone";
  const [first, second] = person.securityQuestions;
  if (!sameAnswer(first?.answer, form.answer1)) return "q1";
  if (!sameAnswer(second?.answer, form.answer2)) return "q2";
  return form.password.length < MIN_PASSWORD_LENGTH ? TOO_SHORT : undefined;
}

function ownerOf(state: State, code: string): Person {
  const owner = state.accountLinks.resetOwner(code);
  if (!owner) throw new Refusal(404, "This link is not valid any more.");
  return owner;
}

function isNumberOf({ phoneNumber }: Person, number: string): boolean {
  return phoneNumber === null || phoneNumber === number;
}

/**
 * Capitals and outer blanks don't count, so " Blue" matches "blue", but blanks within an answer
 * do.
 */
function sameAnswer(known: string | undefined, given: string): boolean {
  return known === undefined || known.trim().toLowerCase() === given.trim().toLowerCase();
}
