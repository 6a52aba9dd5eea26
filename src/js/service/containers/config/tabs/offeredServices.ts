import type { List } from "immutable";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../../common/utils/store/persistent";
import type { ServiceCcg } from "../../../actions/ServiceActions/service";

type OfferedService = { id: Id; name: string };

/** Services by the name of their organisation. */
export type Catalogue = Map<string, OfferedService[]>;

/**
 * To which services this one could pass cases on: those of the commissioning groups, and those that it has chosen
 * already, which may be of no group that is known here.
 */
export function offeredServices(service: Persistent<ServiceRecord>, ccgs: List<Persistent<ServiceCcg>>): Catalogue {
  const catalogue: Catalogue = new Map();
  const known = new Set([service.get("id")]);
  const ofGroups = ccgs.toArray().flatMap((ccg) => ccg.get("hospitalDepartments")?.toArray() ?? []);
  const chosen = service.get("intermediateServices")?.toArray() ?? [];
  for (const one of [...ofGroups, ...chosen]) {
    const id = one.get("id");
    // Several groups may have it.
    if (known.has(id)) continue;
    known.add(id);
    // The groups' services came with the view: a hospital may have been renamed since.
    const hospital = (chosen.find((each) => each.get("id") === id) ?? one).get("hospitalName");
    catalogue.set(hospital, [...(catalogue.get(hospital) ?? []), { id, name: one.get("name") ?? "" }]);
  }
  return catalogue;
}
