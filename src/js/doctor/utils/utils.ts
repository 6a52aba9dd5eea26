import type { MapOf } from "immutable";
import type { UserState } from "../../common/reducers/user";

type SignedInUser = MapOf<UserState> | null | undefined;

/** Writes cases for the clinicians of the current practice. */
export function isAssistantDoctor(user: SignedInUser): boolean {
  const practice = user?.get("practices")?.find((entry) => entry.get("id") === user.get("currentPracticeId"));
  return Boolean(practice?.get("isDoctorAssistant"));
}

/** The same on the administration page, where the managed practice is the current one. */
export function isAdminPageAssistantDoctor(user: SignedInUser): boolean {
  const practice = user
    ?.get("managingPractices")
    ?.find((entry) => entry.get("id") === user.get("currentManagingPracticeId"));
  return Boolean(practice?.get("isDoctorAssistant"));
}
