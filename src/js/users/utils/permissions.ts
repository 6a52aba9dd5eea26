/** A right is a field of the records that grant it. */
export type Right = `can${string}`;
type Labels = Partial<Record<Right, string>>;

/** At a practice, in the order in which they are offered; the same holds for the other ones. */
export const PRACTICE_PERMISSIONS: Labels = {
  canReport: "Access analytics reports",
  canConfigureReferralForms: "Manage referral form templates",
  canManageHistoricalCases: "Manage historical cases",
  canManageDraftCases: "Manage draft cases",
  canCreateDoctorCase: "Secretary Create Cases",
  canViewPracticeFiles: "View Patient  Files",
  canWrite: "Manage practice",
};

export const DEPARTMENT_PERMISSIONS: Labels = {
  canReport: "Access analytics reports",
  canConfigureReferralForms: "Manage referral form templates",
  canManagePatientFlow: "Manage patient flow",
  canManageConfiguration: "Manage service configuration",
  canWrite: "Manage department",
  canBookErs: "ERS Booking",
};

export const CCG_PERMISSIONS: Labels = {
  canRead: "Read",
  canWrite: "Write",
  canAdministerAuthority: "Administer Authority",
};

export const SYSTEM_PERMISSIONS: Labels = {
  canDelete: "Delete Entity",
  canGrantPermission: "Grant Permission",
  canManageSystemUsers: "Manage All Users",
  canManageSystemPractices: "Manage All Practices",
  canRead: "Read System Config",
  canReadPid: "Read PID",
  canSwitchUser: "Switch To User",
  canUseExperimentalFeatures: "Use Experimental Features",
  canWrite: "Write System Config",
  canReportUsage: "Read Usage Reports",
  canAdministerSystem: "System Administrator",
  canDeleteCase: "Delete Case",
  canManageReportConfig: "Access reporting dashboard",
};

/** "ManageSystemUsers": as the server hears of a right there. */
export const nameInSystem = (right: Right): string => right.slice("can".length);

/** The others are given elsewhere. */
export const GRANTABLE_SYSTEM_RIGHTS: readonly Right[] = [
  "canManageSystemUsers",
  "canManageSystemPractices",
  "canReportUsage",
  "canAdministerSystem",
  "canManageReportConfig",
  "canDeleteCase",
];

/** What can be granted at the organisation with this key. */
export function permissionSet(key: string | undefined): Labels {
  if (!key) return {};
  if (key.includes("practices")) return PRACTICE_PERMISSIONS;
  return key.includes("departments") ? DEPARTMENT_PERMISSIONS : CCG_PERMISSIONS;
}
