import { placeOf, withLatLng } from "../../../common/components/Map";
import type { Place } from "../../../common/records/figures/ReferrerStatistics";
import { plain } from "../../../common/utils/store/persistent";
import type { FiguresService } from "./FiguresService";

/** Where a service is to be found: at its sites, or at its own address while none of them has a place. */
export function homesOf(service: FiguresService | null | undefined): Place[] {
  if (!service) return [];
  const sites = (plain<Place[]>(service.get("sites")) ?? []).filter(withLatLng);
  return sites.length > 0 ? sites : [placeOf(service)];
}
