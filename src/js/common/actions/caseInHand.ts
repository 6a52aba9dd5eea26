import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import { isSameNhsNumber } from "../utils/cases/isSameNhsNumber";

/**
 * What work about a case is for, from its beginning to its end: another patient's case may have the screen by then. Taken
 * once, when the work begins. Its requests are made of it and of nothing else, and what comes back is shown only where
 * it still is.
 */
export type CaseInHand = { readonly caseId?: Id; readonly folderId?: Id; readonly nhsNumber?: string };

export function isSameCase(one: CaseInHand, other: CaseInHand): boolean {
  return (
    isSameNhsNumber(one.nhsNumber, other.nhsNumber) &&
    agree(one.caseId, other.caseId) &&
    agree(one.folderId, other.folderId)
  );
}

/** A case that is being built gets its id and its folder while work on it goes on. */
const agree = (one: Id | undefined, other: Id | undefined): boolean => !one || !other || isSameId(one, other);
