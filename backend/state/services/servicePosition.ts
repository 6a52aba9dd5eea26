import type { Position } from "../../../src/js/common/records/figures/ReferrerStatistics";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { State } from "../State";

/** Its own, or that of the hospital where it is. */
export function positionOf({ services }: State, service: ServiceRecord): Position {
  const { lat, lng } = service.lat && service.lng ? service : (services.hospitalOf(service)?.location ?? {});
  return { lat, lng };
}
