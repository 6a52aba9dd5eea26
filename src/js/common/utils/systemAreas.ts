type SystemRight = "canAdministerSystem" | "canManageSystemPractices" | "canManageSystemUsers" | "canReportUsage";

export type SystemArea = { name: string; icon: string; address: string };

/** The server's pages for the system as a whole, as far as the user's rights go. */
export function systemAreasOf(user: { [Right in SystemRight]?: boolean | null }): SystemArea[] {
  const areas: SystemArea[] = [];
  if (user.canAdministerSystem || user.canManageSystemPractices || user.canManageSystemUsers) {
    areas.push({ name: "Vornalix Administration", icon: "fa-users", address: "/vornalixAdmin" });
  }
  if (user.canAdministerSystem || user.canReportUsage) {
    areas.push({ name: "View usage reports", icon: "fa-bar-chart", address: "/reports" });
  }
  return areas;
}
