/*
 * Turns departments into badges with initials and a colour, for one specialist or for everybody in
 * a list. The colour comes from the initials alone, so departments with the same initials look
 * alike and only the name tells them apart.
 */
import type { Id } from "../../../../common/records/people/UserRecord";
import { byName } from "../../../../common/utils/texts/byName";
import type { Entry, Specialist } from "../entries";

export type DepartmentBadge = { id: Id; name: string; initials: string; colour: string };

/** Of like lightness, so that white letters can be read on each. */
const DISTINCT_COLORS = [
  "#c0033d",
  "#b85400",
  "#705f03",
  "#408103",
  "#056d4e",
  "#087f82",
  "#0d76c1",
  "#7045c2",
  "#cf2496",
  "#6b6b6b",
] as const;

/** The same letters have the same colour, on every day and for everybody. */
export function stringToColor(letters: string): string {
  let hash = 0;
  // Math.imul and | 0 keep the hash a signed 32-bit integer: "AB" gives 65 * 31 + 66 = 2081, and
  // the remainder 1 picks "#b85400".
  for (const letter of letters) hash = (Math.imul(hash, 31) + letter.charCodeAt(0)) | 0;
  // The hash may be negative, and so may the remainder. at() then counts from the end, where a
  // plain index would give undefined.
  return DISTINCT_COLORS.at(hash % DISTINCT_COLORS.length) as string;
}

export function departmentsOf(specialist: Specialist): DepartmentBadge[] {
  const departments = specialist.get("departments")?.toArray() ?? [];
  return departments.map((department) => badgeOf(department.get("id") ?? "", department.get("name"))).sort(byName);
}

/** Of everybody together. */
export function keyOf(entries: Entry[]): DepartmentBadge[] {
  // Keyed by id, so a department shared by several people appears once.
  const badges = new Map(
    entries.flatMap((entry) => departmentsOf(entry.get("specialist"))).map((badge) => [badge.id, badge]),
  );
  // Compared as numbers, so that 9 comes before 10.
  return [...badges.values()].sort((one, other) => Number(one.id) - Number(other.id));
}

function badgeOf(id: Id, name: string): DepartmentBadge {
  // At most three words count: "Ear Nose And Throat" becomes ENA.
  const words = name.split(" ").slice(0, 3);
  const initials = words.map((word) => word.charAt(0).toUpperCase()).join("");
  return { id, name, initials, colour: stringToColor(initials) };
}
