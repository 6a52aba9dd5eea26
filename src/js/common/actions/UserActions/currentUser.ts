import type { SignInAnswer } from "../../records/people/SignInAnswer";
import type { Id, UserRecord } from "../../records/people/UserRecord";
import type { AppId } from "../../reducers/ui";
import { failureOf, http } from "../../utils/server/http";
import { Refusal } from "../../utils/server/mustSucceed";
import {
  forgetOrganisation,
  isForAddress,
  returnToOwnOrganisation,
  stayWithOrganisationOf,
} from "../../utils/session/ownOrganisation";
import { isSomebodyElses, noteSignIn, tellWhoIsSignedIn } from "../../utils/session/sharedSession";

declare global {
  interface Window {
    /** What the page's head has asked for. */
    EARLY_ANSWER?: Promise<Response>;
  }
}

const SESSION_ITSELF = { inAnyOrganisation: true, inAnySession: true };

/** It holds only for the page's start, and the greeting in it for once. */
function takeEarlyAnswer(): Promise<Response> | undefined {
  const answer = globalThis.window?.EARLY_ANSWER;
  if (answer) window.EARLY_ANSWER = undefined;
  return answer;
}

/** Nothing comes back while the session is closed. */
export async function whoIsSignedIn(): Promise<Id | undefined> {
  const { success, id } = await http.get<SignInAnswer>("/login/ajaxSuccess", undefined, SESSION_ITSELF);
  return success ? id : undefined;
}

/** The page's person, or somebody else, has just signed in here. */
export function takeUpSession(id: Id | null | undefined): void {
  if (isSomebodyElses()) forgetOrganisation();
  noteSignIn({ id });
}

/** The first answer after a sign-in is meant for the new person's own page: only who looks at this one may ask. */
export async function nameOfSignedIn(): Promise<string | undefined> {
  return (await http.get<UserRecord>("/user/current", undefined, SESSION_ITSELF)).user.fullname;
}

/**
 * Who is signed in, at work for the organisation that the page's address names. Where it names none, or one that is not
 * theirs, a page that starts stays with the session's. Somebody else's session is left as it is.
 */
export async function fetchCurrentUser(app: AppId | undefined, isStarting: boolean): Promise<UserRecord> {
  const ask = () => http.get<UserRecord>("/user/current", app ? { app } : {}, { sent: takeEarlyAnswer() });
  let record = await ask();
  const { id } = record.user;
  if (record.justSignedIn) noteSignIn({ id });
  else tellWhoIsSignedIn(id);
  if (isSomebodyElses()) return record;
  try {
    if (!isForAddress(record)) {
      await returnToOwnOrganisation();
      record = await ask();
    }
  } catch (error) {
    if (!isStarting || !isRefused(error)) throw error;
  }
  if (isStarting) stayWithOrganisationOf(record);
  return record;
}

function isRefused(error: unknown): boolean {
  return error instanceof Refusal || [400, 403, 404].includes(failureOf(error).status);
}
