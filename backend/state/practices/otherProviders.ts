import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { OrganisationKey } from "../people/organisations";
import type { State } from "../State";

/** To hospitals outside the system a practice sends cases as far as one of its commissioning groups allows it. */
export function mayReferTo({ organisations }: State, practice: OrganisationKey, service: ServiceRecord): boolean {
  if (!service.isExternal) return true;
  return organisations
    .ccgsOf(organisations.find(practice)?.ccgIds)
    .some(
      ({ enableOtherNhsProvider, selectedExternalHospitalIds = [] }) =>
        enableOtherNhsProvider && selectedExternalHospitalIds.some((id) => String(id) === String(service.hospitalId)),
    );
}
