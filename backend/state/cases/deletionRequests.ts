/*
 * Keeps the requests of organisations to have a case deleted, from filing to decision. A request
 * is appended to the shared list in the state as "Requesting" and leaves that status here once,
 * for "Cancel" or "Reject"; it stays in the list afterwards. Filing returns its expected refusals
 * as a value, whereas an unknown case, an unknown request or one already settled is thrown as a
 * Refusal.
 */
import type { CaseDeletionRequest, NewDeletionRequest } from "../../../src/js/common/records/cases/CaseDeletionRequest";
import { fitsSearch, searchText } from "../../../src/js/common/utils/texts/searchText";
import { toIsoDate } from "../../../src/js/common/utils/times/dates";
import { isSame, type Organisation, type OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { type AuditFilter, latestFirst } from "./auditTrail";
import type { Case } from "./Case";
import { isCaseOf } from "./caseAccess";
import { isWithin } from "./listFilters";

export type DeletionRequest = {
  id: number;
  at: number;
  /**
   * The case itself, not its id: pendingRequest compares by identity, so a copy of the case would
   * not be recognised.
   */
  consultation: Case;
  requester: Person;
  /** For which they have filed it. */
  organisation: OrganisationKey;
  reason: string;
  status: CaseDeletionRequest["status"];
};

/** The client tells the refusals apart by these. */
type DeletionRefusal = "case has been deleted" | "Requesting" | "wrong patient";

/** Answers why it could not be filed. */
export function requestDeletion(
  state: State,
  requester: Person,
  organisation: Organisation,
  { caseId, patientName, patientDob, reasonForDeletion: reason }: NewDeletionRequest,
): DeletionRefusal | undefined {
  const { cases, deletionRequests, journal } = state;
  // Ids are compared as text, so " 12 " finds case 12 but "012" does not. A case of another
  // organisation is treated like one that does not exist.
  const isMeant = (each: Case) => String(each.id) === caseId.trim() && isCaseOf(organisation, each);
  // Looked up before the other cases, so that a deleted case gets its own answer instead of the
  // 404 below.
  if (cases.deleted.some(isMeant)) return "case has been deleted";
  const consultation = cases.list().find(isMeant);
  if (!consultation) throw new Refusal(404, "There is no such case here.");
  // One open request per case, whichever organisation filed it. After a cancellation or rejection
  // a new one can be filed.
  if (pendingRequest(state, consultation)) return "Requesting";
  const { fullName, details } = consultation.patient;
  // Name and date of birth must both match; the answer does not tell which of them differed.
  const isPatient = searchText(patientName) === searchText(fullName) && toIsoDate(patientDob) === details.dateOfBirth;
  if (!isPatient) return "wrong patient";
  const { kind, id } = organisation;
  // Ids count on from the length: after two requests the next gets 3. This keeps them unique only
  // while entries are never removed.
  deletionRequests.push({
    id: deletionRequests.length + 1,
    at: journal.now,
    consultation,
    requester,
    organisation: { kind, id },
    reason,
    status: "Requesting",
  });
  return undefined;
}

const isPending = ({ status }: DeletionRequest) => status === "Requesting";

/** Those of an organisation, or all; the latest first. */
export function listDeletionRequests(
  { deletionRequests }: State,
  { from, to, searchKey }: AuditFilter,
  organisation?: Organisation,
): DeletionRequest[] {
  // The filters build a new array, so sorting leaves the stored one in the order of filing.
  return deletionRequests
    .filter((each) => !organisation || isSame(each.organisation, organisation))
    .filter(({ at }) => isWithin(at, from, to))
    .filter(({ consultation, requester }) => fitsSearch(searchKey, String(consultation.id), requester.fullname))
    .sort(latestFirst);
}

export function cancelDeletion({ deletionRequests }: State, organisation: Organisation, id: string): void {
  // A request of another organisation gives the same 404 as an unknown id.
  const found = deletionRequests.find((each) => String(each.id) === id && isSame(each.organisation, organisation));
  if (!found) throw new Refusal(404, "There is no such request.");
  if (!isPending(found)) throw new Refusal(400, "This request has been dealt with.");
  found.status = "Cancel";
}

/** By the system's administrators; they accept a request by deleting its case. */
export function rejectDeletion({ deletionRequests }: State, id: string): void {
  // Searches the requests of all organisations, unlike cancelDeletion.
  const found = deletionRequests.find((each) => String(each.id) === id);
  if (!found) throw new Refusal(404, "There is no such request.");
  if (!isPending(found)) throw new Refusal(400, "This request has been dealt with.");
  found.status = "Reject";
}

/** What an administrator is to read before deleting the case. */
export const pendingRequest = ({ deletionRequests }: State, consultation: Case): DeletionRequest | undefined =>
  deletionRequests.find((each) => each.consultation === consultation && isPending(each));

export function describeDeletionRequest(request: DeletionRequest): CaseDeletionRequest {
  const { id, at, consultation, requester, reason, status } = request;
  return {
    id,
    user: { fullname: requester.fullname, email: requester.username },
    dateCreated: at,
    caseId: consultation.id,
    reason,
    status,
  };
}
