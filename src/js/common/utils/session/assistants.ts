import { currentManagingPractice, currentPractice, type SignedInUser } from "./currentOrganisation";

/** Writes cases for the clinicians of the current practice. */
export function isAssistantDoctor(user: SignedInUser): boolean {
  return Boolean(currentPractice(user)?.get("isDoctorAssistant"));
}

/** The same on the administration page, where the managed practice is the current one. */
export function isAdminPageAssistantDoctor(user: SignedInUser): boolean {
  return Boolean(currentManagingPractice(user)?.get("isDoctorAssistant"));
}
