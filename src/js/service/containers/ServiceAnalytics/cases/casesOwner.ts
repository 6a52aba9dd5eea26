import type { Id } from "../../../../common/records/people/UserRecord";
import { path } from "../../../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../../../common/utils/server/settings";
import { practiceAddress } from "../../../../practice/utils/managedPractice";
import { type Department, departmentAddress } from "../../../utils/managedService";

/** Whose cases are listed: a service's or a practice's. */
export type CasesOwner = Department | { practiceId: Id };

/** Where a case's call history is kept as a file. */
export function callHistoryAddress(owner: CasesOwner, caseId: Id): string {
  const own = "practiceId" in owner ? practiceAddress(owner.practiceId) : departmentAddress(owner);
  return SERVER_ADDRESS + own + path`/cases/${caseId}/calls.pdf`;
}
