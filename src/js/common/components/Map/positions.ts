import type { Point } from "../../../platform/maps";
import type { Place, Position } from "../../records/figures/ReferrerStatistics";
import type { Holding } from "../../utils/store/holding";

/** Whether it is known where that is; 0 stands for not. */
export const withLatLng = ({ lat, lng }: Position): boolean => Boolean(lat) && Boolean(lng);

export const pointAt = ({ lat, lng }: Position): Point => ({ lat: Number(lat), lng: Number(lng) });

/** What a map shows of an organisation. */
export const placeOf = (organisation: Holding<Partial<Place>>): Place => ({
  name: organisation.get("name") ?? "",
  address: organisation.get("address"),
  lat: organisation.get("lat"),
  lng: organisation.get("lng"),
});
