/*
 * Turns a failed delete request into the alert that explains it, or into nothing where the page
 * tells of the failure itself. The reason is picked by the first check that fits, so their order
 * matters.
 */
import type { AlertOptions } from "../records/dialogs";
import { failureOf, isLost } from "../utils/server/http";
import { centred } from "../utils/texts/markup";
import { isToldByThePage, NOT_COMPLETED } from "./attempt";

/** Why nobody can be asked to delete this case. */
export const deletionRefusal =
  (caseId: string) =>
  (error: unknown): AlertOptions | undefined => {
    if (isToldByThePage(error)) return undefined;
    return {
      title: "Delete request",
      message: centred(reasonOf(error, caseId)),
      numberMingling: false,
    };
  };

function reasonOf(error: unknown, caseId: string): string {
  // Comes first, since a request without an answer tells nothing about the case.
  if (isLost(error)) return NOT_COMPLETED;
  const { status, answer } = failureOf(error);
  if (status === 404) return `Case ${caseId} does not exist.`;
  if (answer === "case has been deleted") return `Case ${caseId} has been deleted.`;
  if (answer === "Requesting") return `A delete request for case ${caseId} is pending Case.`;
  // Whatever fits none of the checks above ends here, whatever its status.
  return "Please enter the correct patient name and date of birth.";
}
