import { List } from "immutable";
import type { ServiceRecord, ServiceUserEntry } from "../../common/records/ServiceRecord";
import type { Id } from "../../common/records/UserRecord";
import type { Persistent } from "../../common/utils/persistent";

/** A service's specialists, then its administrators; who is both is there once, as a specialist. */
export function peopleOf(service: Persistent<ServiceRecord>): List<Persistent<ServiceUserEntry>> {
  const known = new Set<Id>();
  const people = List([service.get("specialists"), service.get("admins")]).flatMap((list) => list ?? []);
  return people.filter((person) => {
    const id = person.get("id");
    return !known.has(id) && known.add(id);
  });
}
