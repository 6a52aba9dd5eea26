import { List } from "immutable";
import type { Id } from "../../common/records/people/UserRecord";
import type { ServiceRecord, ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import type { Persistent } from "../../common/utils/store/persistent";

/** A service's specialists, then its administrators; who is both is there once, as a specialist. */
export function peopleOf(service: Persistent<ServiceRecord>): List<Persistent<ServiceUserEntry>> {
  const known = new Set<Id>();
  const people = List([service.get("specialists"), service.get("admins")]).flatMap((list) => list ?? []);
  return people.filter((person) => {
    const id = person.get("id");
    return !known.has(id) && known.add(id);
  });
}

type People = List<Persistent<ServiceUserEntry>>;

/** Everybody once: who is both is among the specialists. */
export function specialistsAndAdmins(service: Persistent<ServiceRecord> | null): {
  specialists: People;
  admins: People;
} {
  const people = service ? peopleOf(service) : List<Persistent<ServiceUserEntry>>();
  const specialistIds = new Set(service?.get("specialists")?.map((person) => person.get("id")));
  const [admins, specialists] = people.partition((person) => specialistIds.has(person.get("id")));
  return { specialists, admins };
}
