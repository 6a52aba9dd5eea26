import { type ReactElement, useEffect, useState } from "react";
import type { MapLocation } from "../../records/MapLocation";
import { generateMarkers } from "./generateMarkers";
import { defaultCenter, pointOf } from "./geometry";
import { MapArea } from "./MapArea";
import { useMap } from "./useMap";

const ZOOM = 9;
const HEIGHT = 500;
const ROUTE_DELAY = 500;

type DirectionsProps = { locations: { Specialist: MapLocation; GP: MapLocation } };

/** The way by car from the specialist to the GP. */
export function Directions({ locations }: DirectionsProps): ReactElement {
  const [[origin, destination]] = useState(() => [pointOf(locations.Specialist), pointOf(locations.GP)]);
  const { place, map } = useMap(origin ?? defaultCenter, ZOOM);
  useEffect(() => {
    if (typeof map === "string" || !origin || !destination) return;
    const asking = setTimeout(() => {
      map.drawRoute(origin, destination).catch((error: unknown) => console.error("no route:", error));
    }, ROUTE_DELAY);
    return () => clearTimeout(asking);
  }, [map, origin, destination]);
  return <MapArea place={place} map={map} height={HEIGHT} markers={generateMarkers(locations)} />;
}
