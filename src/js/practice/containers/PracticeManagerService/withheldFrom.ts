import type { Id } from "../../../common/records/people/UserRecord";
import type { AvailableServices, ServiceExclusion } from "../../../common/records/practices/AvailableServices";
import type { Persistent } from "../../../common/utils/store/persistent";

/** Without a pathway, a triage hub or a role it takes away the whole service. */
const isWhole = (exclusion: Persistent<ServiceExclusion>): boolean =>
  !(exclusion.get("pathwayId") || exclusion.get("triageHubId") || exclusion.get("roleId"));

/** The services whose boxes were changed, and whether each is to be withheld. */
export type Edits = ReadonlyMap<Id, boolean>;

export const NO_EDITS: Edits = new Map();

/** The services that at least one of these clinicians may not use, once the edits are saved. */
export function withheldFrom(
  services: Persistent<AvailableServices>,
  clinicians: readonly Id[],
  edits = NO_EDITS,
): Id[] {
  const withheld = services
    .get("exclusions")
    .filter((exclusion) => isWhole(exclusion) && clinicians.includes(exclusion.get("userId") ?? ""))
    .map((exclusion) => exclusion.get("departmentId"))
    .toSet();
  return services
    .get("departments")
    .map((service) => service.get("id"))
    .filter((id) => edits.get(id) ?? withheld.has(id))
    .toArray();
}
