import type { AdministrativeRights, OrganisationUserEntry } from "../../common/records/administration/OrganisationUser";
import { placelessKey, practiceKey, serviceKey } from "./organisationTree";
import { GRANTABLE_SYSTEM_RIGHTS, type Right } from "./permissions";

/** They come with others, and no select offers them. */
const COMING_ALONG: readonly string[] = ["canRead", "canGenerateReportWithPID"];

export const rightsOf = (entry: AdministrativeRights | undefined): Right[] =>
  Object.entries(entry ?? {}).flatMap(([name, value]) => (name.startsWith("can") && value ? [name as Right] : []));

/** Those that its row shows, and that a change of it sends along. */
export const shownRights = (entry: AdministrativeRights): Right[] =>
  rightsOf(entry).filter((right) => entry.type === "ccg" || !COMING_ALONG.includes(right));

export const organisationOf = ({ type, ccg, practice, hospitalDepartment }: AdministrativeRights) =>
  ({ system: undefined, ccg, practice, hospitalDepartment })[type];

export function keyOf(entry: AdministrativeRights): string {
  const id = organisationOf(entry)?.id ?? "";
  if (entry.type === "practice") return practiceKey(id);
  return entry.type === "hospitalDepartment" ? serviceKey(id) : String(id);
}

/** At the organisation with this key. */
export function rightsAt({ permissions = [] }: OrganisationUserEntry, key: string): string[] {
  const entry = permissions.find((each) => each.type !== "system" && keyOf(each) === placelessKey(key));
  return entry ? shownRights(entry) : [];
}

/** Those that can be granted in the system. */
export function systemRights({ permissions = [] }: OrganisationUserEntry): Right[] {
  const held = rightsOf(permissions.find(({ type }) => type === "system"));
  return GRANTABLE_SYSTEM_RIGHTS.filter((right) => held.includes(right));
}

/** Whoever is no secretary any more can't send cases as one; whoever is to send them becomes one by that. */
export function withoutLooseRights(rights: string[], former: string[]): string[] {
  const isDemoted = former.includes("canManageDraftCases") && !rights.includes("canManageDraftCases");
  return isDemoted ? rights.filter((right) => right !== "canCreateDoctorCase") : rights;
}
