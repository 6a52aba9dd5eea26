/*
 * Builds a marker for each known place of a case, joining a fixed title and icon with the address,
 * the distance and the coordinates.
 */
import type { Point } from "../../../platform/maps";
import type { MapLocation } from "../../records/people/MapLocation";
import { getDistance, pointOf } from "./geometry";
import { GP_ICON, PATIENT_ICON, PRACTICE_ICON, SPEICALILST_ICON } from "./icons";

/** Where the people of a case are. */
export type CaseLocations = {
  Specialist?: MapLocation | null;
  GP?: MapLocation | null;
  Patient?: MapLocation | null;
  PatientRegisteredPractice?: MapLocation | null;
};

export type MapMarker = {
  title: string;
  /** Its address. */
  content?: string | null;
  /** From the hospital, as text. */
  distance: string;
  icon: string;
  /** Without it the place can be named, but not shown. */
  position?: Point;
};

/**
 * The order of these keys is the order of the markers.
 */
const LOOKS = {
  Specialist: { title: "Hospital", icon: SPEICALILST_ICON },
  GP: { title: "GP", icon: GP_ICON },
  Patient: { title: "Patient", icon: PATIENT_ICON },
  PatientRegisteredPractice: { title: "Patient's registered GP practice", icon: PRACTICE_ICON },
};

export function generateMarkers(locations: CaseLocations): MapMarker[] {
  const members = Object.keys(LOOKS) as (keyof CaseLocations)[];
  return members.flatMap((member) => {
    const place = locations[member];
    if (!place) return [];
    // getDistance gives 0 when either place lacks coordinates. That becomes an empty text, as for
    // the hospital itself, so an unknown distance is never shown as "0 miles"; 213.48 becomes
    // "213.48 miles".
    const miles = member === "Specialist" ? 0 : getDistance([locations.Specialist, place]);
    const distance = miles ? `${miles} miles` : "";
    return [{ ...LOOKS[member], content: place.address, distance, position: pointOf(place) }];
  });
}
