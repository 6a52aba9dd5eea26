import type { SignInAnswer, SignInRefusal } from "../../../src/js/common/records/people/SignInAnswer";
import type { State } from "../State";
import { matchesPassword, randomToken } from "../secrets";
import { noteWrongPassword } from "./accounts";
import type { Person } from "./people";
import { roleOf } from "./rolePages";
import type { Session } from "./sessions";

/** What a browser brings along from earlier. */
export type Browser = { session?: Session; device?: string };

type SignInMethod = "sms" | "mail";

type Result = { answer: SignInAnswer; session?: Session };

export function signIn(state: State, username: string, password: string, browser: Browser): Result {
  const { person, refusal } = identify(state, username, password);
  if (!person) return { answer: { success: false, code: refusal } };
  const needsCode = needsAccessCode(person, browser);
  const session = sessionFor(state, person, browser.session);
  if (needsCode) sendAccessCode(state, session, "sms");
  return { answer: { ...describeSession(state, session), ...describeChallenge(session) }, session };
}

type Identified = { person: Person; refusal?: undefined } | { person?: undefined; refusal: SignInRefusal };

/** Whose name and password these are. Whatever takes a password asks here, and so shares the limit of wrong ones. */
export function identify(state: State, username: string, password: string): Identified {
  const person = state.people.named(username);
  const lock = person?.passwordLock ?? state.unknownNames.lockOf(username);
  if (lock.isClosed) {
    // Before any look at the password: guessing is not to go on behind the lock.
    state.journal.record({ event: person ? "sign_in_locked" : "sign_in_unknown", person });
    return { refusal: "accountLocked" };
  }
  const isRight = matchesPassword(person?.password, password);
  if (!person || !isRight) {
    // Nobody reads later what was typed: it may have been a password.
    state.journal.record({ event: person ? "sign_in_failure" : "sign_in_unknown", person });
    if (person) noteWrongPassword(state, person);
    else lock.fail();
    return { refusal: "badCredentials" };
  }
  if (!person.barred) return { person };
  state.journal.record({ event: "sign_in_disabled", person });
  return { refusal: person.barred };
}

/** Whether a password alone, or what is as good as one, does not open a session in this browser. */
export function needsAccessCode(person: Person, { session, device }: Browser): boolean {
  return person.twoStep && !goesOn(person, session) && !person.trusts(device);
}

/** The same person goes on with the session that was locked; anybody else starts a new one. */
export function sessionFor(state: State, person: Person, former: Session | undefined): Session {
  if (goesOn(person, former)) {
    former.locked = false;
    return former;
  }
  if (former) state.sessions.end(former);
  return state.sessions.start(person);
}

/** From the session of an administrator who acts as this person a way leads back to the administrator's own. */
function goesOn(person: Person, former: Session | undefined): former is Session {
  return former?.person.id === person.id && !former.accessCode && !former.administrator;
}

export function enterAccessCode(state: State, session: Session, challenge: string, digits: string): SignInAnswer {
  const { accessCode, person } = session;
  if (accessCode?.challenge === challenge && accessCode.code.accepts(digits)) {
    session.accessCode = undefined;
    state.journal.record({ event: "sign_in_challenge_success", person });
    return describeSession(state, session);
  }
  state.journal.record({ event: "sign_in_challenge_failure", person });
  if (accessCode) accessCode.challenge = randomToken();
  return { success: false, ...describeChallenge(session) };
}

export function sendAccessCode(state: State, session: Session, method: SignInMethod): SignInAnswer {
  const { person } = session;
  const { username, phoneNumber } = person;
  const { digits } = session.needAccessCode();
  const text = `Your Vornalix access code is ${digits}.`;
  if (method === "sms" && phoneNumber) state.outbox.send({ by: "text", to: phoneNumber, text, code: digits });
  else state.outbox.send({ by: "email", to: username, subject: "Your access code", text, code: digits });
  state.journal.record({ event: "sign_in_challenged", person });
  return { success: true, ...describeChallenge(session) };
}

export function describeSession(state: State, session: Session): SignInAnswer {
  const { person } = session;
  return {
    success: true,
    id: person.id,
    role: roleOf(state, person),
    lastLoginApp: state.journal.by(person).findLast(({ app }) => app)?.app,
    targetUrl: "/",
    isSelectedRole: Object.values(session.current).some((organisationId) => organisationId !== undefined),
  };
}

function describeChallenge({ accessCode, person }: Session): Partial<SignInAnswer> {
  if (!accessCode) return {};
  return {
    challenge: accessCode.challenge,
    attempts: accessCode.code.attempts.left,
    anonPhoneNumber: person.phoneNumber?.replace(/^(..).*(...)$/, "$1*** ***$2"),
  };
}
