/*
 * Turns the state of a case into a short text such as "Worklist (Cardiology)". The checks run from
 * special to general, and the first that fits decides.
 */
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";

/**
 * Applies to calls; a text case with status CREATED is no draft.
 */
const ENDED = ["CREATED", "TERMINATED", "HUNGUP"];

/** Where people find the case now; nothing when nobody does. */
function getLocation(call: CaseListEntry): string | undefined {
  const { type, subType, status, department, summary } = call;
  if (subType === "PatientQuestionnaire" && !department) return "Awaiting response";
  if (subType === "Email") return summary ? "Inbox" : "Awaiting response";
  if (type === "TEXT" && status === "TERMINATED") return "Drafts";
  if (type === "CALL" && ENDED.includes(status)) return "Drafts";
  if (!department) return undefined;
  if (call.ersStatus) return "e-RS";
  // A clarified answer reopens the case, except for an addendum.
  if (summary && (call.isAddendum || !call.clarified)) return "Completed cases";
  return call.specialist?.id ? "Worklist" : "Shared inbox";
}

/** With the organisation that it is at. */
export function whereabouts(call: CaseListEntry): string {
  const { id, archived, subType, department, practice } = call;
  if (archived) return `Case ${id} has been deleted`;
  const location = getLocation(call);
  // Drafts and emails name the practice even if a department is set.
  const isAtPractice = location === "Drafts" || subType === "Email" || !department;
  return [location, `(${isAtPractice ? practice : department})`].filter(Boolean).join(" ");
}
