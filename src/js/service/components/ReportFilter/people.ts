import type { List, Set as PersistentSet } from "immutable";
import type { AvatarUser } from "../../../common/components/DoctorAvatar";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Holding } from "../../../common/utils/store/holding";
import { holdsRole } from "../../utils/holdsRole";

/** Somebody whose cases can be reported; those who have left are among them. */
export type ListedPerson = AvatarUser &
  Holding<{ surname?: string; roles?: List<Holding<{ id: Id }>>; removed?: boolean; archived?: boolean }>;

/** Those of the chosen roles, each once; who has left comes after the others. */
export function listedPeople(people: List<ListedPerson>, roles: PersistentSet<Id>): List<ListedPerson> {
  const known = new Set<Id>();
  return people
    .filter((person) => !known.has(person.get("id")) && known.add(person.get("id")))
    .filter((person) => roles.isEmpty() || roles.some((role) => holdsRole(person, role)))
    .sortBy((person) => person.get("surname") ?? "")
    .sortBy((person) => Boolean(person.get("removed")));
}
