import { List } from "immutable";
import type { OrganisationEntry } from "../../common/records/people/UserRecord";
import type { SignedInUser } from "../../common/utils/session/currentOrganisation";
import type { Persistent } from "../../common/utils/store/persistent";

/** Those whose shared inbox the user answers; services that only pass cases on have another dashboard. */
export function ownServices(user: SignedInUser): List<Persistent<OrganisationEntry>> {
  const services = user?.get("managingServices") ?? List();
  return services.filter((service) => service.get("isSpecialist") && !service.get("intermediateServices")?.size);
}
