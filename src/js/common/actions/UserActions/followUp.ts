import type { UserRecord } from "../../records/people/UserRecord";
import type { AppId } from "../../reducers/ui";

/** What the signed-in user has to give or see next: a number, an organisation of some kind, or open work. */
export type FollowUp = "phoneNumber" | "practice" | "service" | "ccg" | "caseOutcomes" | "incompleteCases";

/** One thing at a time; the next fetch of the user asks for the next one. */
export function followUpOf(appId: AppId | undefined, record: UserRecord): FollowUp | null {
  const { user } = record;
  if (!user.phoneNumber) return "phoneNumber";

  switch (appId) {
    case "users":
      return record.canManageSystemUsers ? null : "ccg";
    case "doctor":
      if (!user.isDoctor && !user.isDoctorAssistant) return null;
      if (!record.currentPracticeId) return "practice";
      return record.justSignedIn ? "caseOutcomes" : null;
    case "practice":
      return user.isAdmin && !record.currentManagingPracticeId ? "practice" : null;
    case "specialist":
      if (!user.isSpecialist) return null;
      if (!isSpecialistInCurrentService(record)) return "service";
      return record.justSignedIn ? "incompleteCases" : null;
    case "service":
      return record.currentManagingServiceId ? null : "service";
    case "ccg":
      return record.currentManagingCcgId ? null : "ccg";
    default:
      return null;
  }
}

function isSpecialistInCurrentService({ user, currentManagingServiceId }: UserRecord): boolean {
  const current = user.managingServices?.find(({ id }) => id === currentManagingServiceId);
  return current?.isSpecialist === true;
}
