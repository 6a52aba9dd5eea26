/*
 * Derives the statuses of a practice's user from the fields of their entry, together with the
 * labels for them.
 */
import type { PracticeUserEntry } from "../../common/records/practices/PracticeRecord";
import type { Persistent } from "../../common/utils/store/persistent";

export type PracticeUser = Persistent<PracticeUserEntry>;

/** What lists of people can be narrowed to. */
export const USER_STATUSES = {
  NoStatus: "No status",
  Unverified: "Unverified",
  Locked: "Locked out of practice",
  Removed: "Removed from practice",
};

export type UserStatus = keyof typeof USER_STATUSES;

/**
 * Several can hold at once, in the order Unverified, Locked, Removed. The result is never empty:
 * "NoStatus" stands alone when none of them applies.
 */
export function getUserStatusArray(user: PracticeUser): UserStatus[] {
  const statuses: UserStatus[] = [];
  if (user.get("subscription") === "Pending") statuses.push("Unverified");
  if (user.get("locked")) statuses.push("Locked");
  if (user.get("removed")) statuses.push("Removed");
  return statuses.length > 0 ? statuses : ["NoStatus"];
}
