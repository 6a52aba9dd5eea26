/*
 * Decides from the counts and permissions on the user's record; a single one that suffices makes
 * the answer true.
 */
import type { List } from "immutable";
import type { Holding } from "./holding";

/**
 * Each field may be missing or null, which counts as nothing to switch to.
 */
type RoleHolder = Holding<{
  managingPracticesCount?: number | null;
  managingServicesCount?: number | null;
  managingCcgsCount?: number | null;
  canManageSystemUsers?: boolean | null;
  canManageSystemPractices?: boolean | null;
  canReportUsage?: boolean | null;
  roles?: List<unknown> | null;
}>;

/** Whether the signed-in user has another organisation or role to go to. */
export function canSwitchRole(user: RoleHolder): boolean {
  // One alone leaves no choice: 1 gives false, 2 gives true, and a missing count is taken as 0.
  const several = (count: number | null | undefined): boolean => (count ?? 0) > 1;
  return (
    several(user.get("managingPracticesCount")) ||
    several(user.get("managingServicesCount")) ||
    several(user.get("managingCcgsCount")) ||
    Boolean(user.get("canManageSystemUsers")) ||
    Boolean(user.get("canManageSystemPractices")) ||
    Boolean(user.get("canReportUsage")) ||
    several(user.get("roles")?.size)
  );
}
