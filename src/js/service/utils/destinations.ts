import type { Id } from "../../common/records/people/UserRecord";
import type { ServiceRecord, ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import type { Persistent } from "../../common/utils/store/persistent";

/** Where a case of the service can be moved to. */
export type Destination = { id: Id; name: string; person?: Persistent<ServiceUserEntry> };

/** Stands among the specialists for the inbox that they share. */
export const SHARED_INBOX: Destination = { id: "shared", name: "Shared inbox" };

export function specialistsOf(service: Persistent<ServiceRecord> | null): Destination[] {
  const specialists = service?.get("specialists")?.toArray() ?? [];
  return specialists.map((person) => ({
    id: person.get("id"),
    name: person.get("name") ?? person.get("fullname"),
    person,
  }));
}

/** Whoever has a closed account, or none yet, would never read the case. */
export const destinationsIn = (service: Persistent<ServiceRecord> | null): Destination[] =>
  specialistsOf(service).filter(({ person }) => !person?.get("archived") && person?.get("onboarded") !== false);
