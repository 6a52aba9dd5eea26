import type { AvailableServices, ServiceExclusion } from "../../../common/records/AvailableServices";
import type { Id } from "../../../common/records/UserRecord";
import type { Persistent } from "../../../common/utils/persistent";

/** Without a pathway, a triage hub or a role it takes away the whole service. */
const isWhole = (exclusion: Persistent<ServiceExclusion>): boolean =>
  !(exclusion.get("pathwayId") || exclusion.get("triageHubId") || exclusion.get("roleId"));

/** The services that at least one of these clinicians may not use. */
export function withheldFrom(services: Persistent<AvailableServices>, clinicians: readonly Id[]): Id[] {
  const withheld = services
    .get("exclusions")
    .filter((exclusion) => isWhole(exclusion) && clinicians.includes(exclusion.get("userId") ?? ""))
    .map((exclusion) => exclusion.get("departmentId"))
    .toSet();
  return services
    .get("departments")
    .map((service) => service.get("id"))
    .filter((id) => withheld.has(id))
    .toArray();
}
