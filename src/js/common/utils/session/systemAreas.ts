/** Each opens some of the administration's tabs. */
export const ADMINISTRATION_RIGHTS = [
  "canAdministerSystem",
  "canManageSystemPractices",
  "canManageSystemUsers",
  "canManageReportConfig",
  "canDeleteCase",
] as const;

/** Each opens one of the system's pages. */
export const AREA_RIGHTS = [...ADMINISTRATION_RIGHTS, "canReportUsage"] as const;

export type AreaRights = { [Right in (typeof AREA_RIGHTS)[number]]?: boolean | null };

export type SystemArea = { name: string; icon: string; address: string };

/** The server's pages for the system as a whole, as far as the user's rights go. */
export function systemAreasOf(user: AreaRights): SystemArea[] {
  const areas: SystemArea[] = [];
  if (ADMINISTRATION_RIGHTS.some((right) => user[right])) {
    areas.push({ name: "Vornalix Administration", icon: "fa-users", address: "/vornalixAdmin" });
  }
  if (user.canAdministerSystem || user.canReportUsage) {
    areas.push({ name: "View usage reports", icon: "fa-bar-chart", address: "/reports" });
  }
  return areas;
}
