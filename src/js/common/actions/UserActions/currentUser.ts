import type { UserRecord } from "../../records/UserRecord";
import type { AppId } from "../../reducers/ui";
import { failureOf, http } from "../../utils/http";
import { Refusal } from "../../utils/mustSucceed";
import { isForAddress, returnToOwnOrganisation, stayWithOrganisationOf } from "../../utils/ownOrganisation";

declare global {
  interface Window {
    /** What the page's head has asked for. */
    EARLY_ANSWER?: Promise<Response>;
  }
}

/** It holds only for the page's start, and the greeting in it for once. */
function takeEarlyAnswer(): Promise<Response> | undefined {
  const answer = globalThis.window?.EARLY_ANSWER;
  if (answer) window.EARLY_ANSWER = undefined;
  return answer;
}

/**
 * Who is signed in, at work for the organisation that the page's address names. Where it names none, or one that is not
 * theirs, a page that starts stays with the session's.
 */
export async function fetchCurrentUser(app: AppId | undefined, isStarting: boolean): Promise<UserRecord> {
  const ask = () => http.get<UserRecord>("/user/current", app ? { app } : {}, { sent: takeEarlyAnswer() });
  let record = await ask();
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
