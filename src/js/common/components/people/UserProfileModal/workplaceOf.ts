/*
 * Picks a name in a fixed order: with a practice id, that practice's name for doctors and
 * assistants; without one, the hospital of the current managing service; and the company where
 * these give nothing.
 */
import type { List } from "immutable";
import type { Id } from "../../../records/people/UserRecord";
import type { Holding } from "../../../utils/store/holding";

type Organisation = Holding<{ id: Id; name: string; hospitalName?: string }>;

export type Employee = Holding<{
  company?: string | null;
  isDoctor?: boolean | null;
  isDoctorAssistant?: boolean | null;
  practices?: List<Organisation> | null;
  managingServices?: List<Organisation> | null;
}>;

/** What stands as the workplace over somebody's job title. */
export function workplaceOf(
  user: Employee,
  currentPracticeId?: Id | null,
  currentManagingServiceId?: Id | null,
): string | null | undefined {
  const entryOf = (organisations: List<Organisation> | null | undefined, id: Id | null | undefined) =>
    organisations?.find((organisation) => organisation.get("id") === id);

  const seesPatients = user.get("isDoctor") || user.get("isDoctorAssistant");
  // A service without a `hospitalName` ends at the company too; its own `name` is not used.
  if (!currentPracticeId) {
    return entryOf(user.get("managingServices"), currentManagingServiceId)?.get("hospitalName") ?? user.get("company");
  }
  // `||` lets a missing role, an unknown id and an empty name all end at the company.
  return (seesPatients && entryOf(user.get("practices"), currentPracticeId)?.get("name")) || user.get("company");
}
