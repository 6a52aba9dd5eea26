import type { List, MapOf } from "immutable";
import type { HospitalDepartment, Id, OrganisationEntry } from "../../records/people/UserRecord";
import type { UserState } from "../../reducers/user";
import type { Persistent } from "../store/persistent";

export type SignedInUser = MapOf<UserState> | null | undefined;
type Organisation = Persistent<OrganisationEntry>;

function withId(organisations: List<Organisation> | null | undefined, id: Id | null | undefined) {
  return organisations?.find((organisation) => organisation.get("id") === id);
}

/** Where the user sees patients. */
export function currentPractice(user: SignedInUser): Organisation | undefined {
  return withId(user?.get("practices"), user?.get("currentPracticeId"));
}

/** The practice that the user administers now. */
export function currentManagingPractice(user: SignedInUser): Organisation | undefined {
  return withId(user?.get("managingPractices"), user?.get("currentManagingPracticeId"));
}

/** The service in whose name a specialist works now. */
export function currentDepartment(user: SignedInUser): Persistent<HospitalDepartment> | undefined {
  const id = user?.get("currentManagingServiceId");
  return user?.get("hospitalDepartments")?.find((service) => service.get("id") === id);
}

/** The service that the user answers for now, or administers. */
export function currentManagingService(user: SignedInUser): Organisation | undefined {
  return withId(user?.get("managingServices"), user?.get("currentManagingServiceId"));
}
