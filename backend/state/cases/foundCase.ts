import type { CaseListEntry, CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { pendingRequest } from "./deletionRequests";
import { describeOpenedCase } from "./openedCase";
import { describeListed } from "./practiceInboxRecord";

/** Any case by its number, as a request brings it; also one that is no more. */
export const anyCase = ({ cases }: State, id: string): Case | undefined =>
  [...cases.list(), ...cases.deleted].find((each) => String(each.id) === id.trim());

export const isDeleted = ({ cases }: State, consultation: Case): boolean => cases.deleted.includes(consultation);

/** For administrators who want to know where it is. Of what people have thrown away nothing is told. */
export function describeFound(state: State, viewer: Person, found: Case): Partial<CaseListEntry> {
  const archived = state.journal.timeOf("delete_case", found) !== undefined;
  if (isDeleted(state, found) && !archived) return { id: found.id, deleted: true };
  const { ersReferral } = found.exchange;
  return { ...describeListed(state, viewer, found), ersStatus: ersReferral?.status, archived };
}

/** For those who are about to delete it, with what was asked of them. */
export function describeToDelete(state: State, viewer: Person, shown: Case): CaseRecord {
  const request = pendingRequest(state, shown);
  return {
    ...describeOpenedCase(state, viewer, shown),
    deleteRequester: request?.requester.username,
    deleteReason: request?.reason,
  };
}
