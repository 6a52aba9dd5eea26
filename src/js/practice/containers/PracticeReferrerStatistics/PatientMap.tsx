/*
 * Draws the positions of a practice's cases as a heat layer, on a map that has the practice as its
 * home; one plain array serves both as the map's listed places and as the heat.
 */
import { memo } from "react";
import { FiguresMap, HeatLayer, placeOf } from "../../../common/components/Map";
import type { Position } from "../../../common/records/figures/ReferrerStatistics";
import { plain } from "../../../common/utils/store/persistent";
import type { PracticeMapProps } from "./ServiceMap";

/** Where the practice's patients live. */
export const PatientMap = memo(function PatientMap({ analytics, practice }: PracticeMapProps) {
  const patients = plain<Position[]>(analytics.get("casesByLatLngs"));
  return (
    <FiguresMap name="Map of patients" homes={[placeOf(practice)]} listed={patients}>
      <HeatLayer places={patients} />
    </FiguresMap>
  );
});
