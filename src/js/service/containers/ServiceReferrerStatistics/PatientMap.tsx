/*
 * Shows the places of patients as a heat layer, with the service's own places as homes. The same
 * list feeds both the map and the layer.
 */
import { memo } from "react";
import { FiguresMap, HeatLayer } from "../../../common/components/Map";
import type { Position } from "../../../common/records/figures/ReferrerStatistics";
import { plain } from "../../../common/utils/store/persistent";
import { homesOf } from "./homesOf";
import type { ReferralMapProps } from "./ReferrerMap";

/** Where the service's patients live. */
export const PatientMap = memo(function PatientMap({ analytics, service }: ReferralMapProps) {
  if (!analytics) return null;
  // Repeated places are kept, since two patients at one address should weigh more than one.
  const patients = plain<Position[]>(analytics.get("casesByLatLngs"));
  return (
    <FiguresMap name="Map of patients" homes={homesOf(service)} listed={patients}>
      <HeatLayer places={patients} />
    </FiguresMap>
  );
});
