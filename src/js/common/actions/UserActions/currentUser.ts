import type { SignInAnswer } from "../../records/people/SignInAnswer";
import type { Id, UserRecord } from "../../records/people/UserRecord";
import type { AppId } from "../../reducers/ui";
import { failureOf, http, type RequestOptions } from "../../utils/server/http";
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

let turnedAway = false;

/** When the page last asked who its user is, its organisation did not know them any more. */
export const isTurnedAway = (): boolean => turnedAway;

/**
 * Who is signed in, at work for the organisation that the page's address names. Where it names none, or one that is not
 * theirs, a page that starts stays with the session's; one that is open hears it from `isTurnedAway`. Somebody else's
 * session is left as it is.
 */
export async function fetchCurrentUser(app: AppId | undefined, isStarting: boolean): Promise<UserRecord> {
  const ask = async (options?: RequestOptions): Promise<UserRecord> => {
    const answer = await http.get<UserRecord>("/user/current", app ? { app } : {}, options);
    const { id } = answer.user;
    if (answer.justSignedIn) noteSignIn({ id });
    else tellWhoIsSignedIn(id);
    return answer;
  };
  let record: UserRecord | undefined;
  try {
    record = await ask({ sent: takeEarlyAnswer() });
    if (isSomebodyElses()) return record;
    if (!isForAddress(record)) {
      await returnToOwnOrganisation();
      record = await ask();
    }
    turnedAway = false;
  } catch (error) {
    if (!isRefused(error)) throw error;
    turnedAway = !isStarting;
    record ??= await ask({ inAnyOrganisation: true });
  }
  if (isStarting) stayWithOrganisationOf(record);
  return record;
}

function isRefused(error: unknown): boolean {
  return error instanceof Refusal || [400, 403, 404].includes(failureOf(error).status);
}
