/*
 * Tells whether one of a person's roles has the given id; a person without a roles list holds
 * none.
 */
import type { List } from "immutable";
import type { Id } from "../../common/records/people/UserRecord";
import type { Holding } from "../../common/utils/store/holding";

type Staff = Holding<{ roles?: List<Holding<{ id: Id }>> }>;

export const holdsRole = (person: Staff, role: Id | undefined): boolean =>
  Boolean(person.get("roles")?.some((one) => one.get("id") === role));
