/*
 * Tells from the admin flag and the counts of managed organisations whether a user administers
 * any, or practices in particular.
 */
import type { MapOf } from "immutable";
import type { UserState } from "../../../reducers/user";

/** The user administers an organisation of any kind. */
export function hasAdministrativeRoles(user: MapOf<UserState>): boolean {
  // A count that is missing is treated as 0 below, so the admin flag alone is not enough.
  const counts = [user.get("managingServicesCount"), user.get("managingPracticesCount"), user.get("managingCcgsCount")];
  return Boolean(user.get("isAdmin")) && counts.some((count) => (count ?? 0) > 0);
}

/**
 * Narrower than the check above: an admin who manages services but no practices passes there and
 * fails here.
 */
export function hasPracticeAdministrativeRoles(user: MapOf<UserState>): boolean {
  return Boolean(user.get("isAdmin")) && (user.get("managingPracticesCount") ?? 0) > 0;
}
