import type { PracticeUserEntry } from "../../common/records/practices/PracticeRecord";
import type { Holding } from "../../common/utils/store/holding";

const FLAGS = { Clinician: "isDoctor", Admin: "isManager", Secretary: "canManageDraftCases" } as const;

export type PermissionLevel = keyof typeof FLAGS;

export const PERMISSION_LEVELS = Object.keys(FLAGS) as PermissionLevel[];

/** In the order in which they are offered. */
export const LEVEL_CHOICES: PermissionLevel[] = ["Clinician", "Secretary", "Admin"];

type Levelled = Holding<Pick<PracticeUserEntry, (typeof FLAGS)[PermissionLevel]>>;

export const getPermissionLevelArray = (user: Levelled): PermissionLevel[] =>
  PERMISSION_LEVELS.filter((level) => user.get(FLAGS[level]));

export const getPermissionLevel = (user: Levelled): string => getPermissionLevelArray(user).join(", ");

/** What another choice changes; the other levels stay as they are. */
export function levelChanges(
  before: readonly PermissionLevel[],
  after: readonly PermissionLevel[],
): Partial<Record<(typeof FLAGS)[PermissionLevel], boolean>> {
  const changed = PERMISSION_LEVELS.filter((level) => before.includes(level) !== after.includes(level));
  return Object.fromEntries(changed.map((level) => [FLAGS[level], after.includes(level)]));
}

/** Clinicians need no secretary's level, and secretaries are no clinicians. */
export const isExcluded = (level: PermissionLevel, chosen: readonly PermissionLevel[]): boolean =>
  !chosen.includes(level) &&
  ((level === "Secretary" && chosen.includes("Clinician")) || (level === "Clinician" && chosen.includes("Secretary")));

/** As the practice's record names them. */
export const levelFlags = (levels: readonly PermissionLevel[]) =>
  Object.fromEntries(PERMISSION_LEVELS.map((level) => [FLAGS[level], levels.includes(level)]));

/** As the server's requests name them. */
export const levelFields = (levels: readonly PermissionLevel[]) => ({
  doctorRole: levels.includes("Clinician"),
  administrative: levels.includes("Admin"),
  manageDraftCases: levels.includes("Secretary"),
});
