/*
 * Asks the map to draw the route between two places. If that fails, a straight line and the two
 * markers are drawn instead; if there is no map at all, MapArea shows the list of places.
 */
import { type ReactElement, useEffect, useState } from "react";
import type { MapLocation } from "../../records/people/MapLocation";
import { generateMarkers } from "./generateMarkers";
import { defaultCenter, pointOf } from "./geometry";
import { MapArea } from "./MapArea";
import { PlaceList } from "./PlaceList";
import { PlaceMarkers } from "./PlaceMarkers";
import { StraightWay } from "./StraightWay";
import { useMap } from "./useMap";

const ZOOM = 9;
const ROUTE_DELAY = 500;

type DirectionsProps = { locations: { Specialist: MapLocation; GP: MapLocation } };

/** The way by car from the specialist to the GP. */
export function Directions({ locations }: DirectionsProps): ReactElement {
  // Computed once, so both points keep their identity. New objects on each render would restart
  // the effect below and put off or repeat the request.
  const [[origin, destination]] = useState(() => [pointOf(locations.Specialist), pointOf(locations.GP)]);
  const [hasFailed, setHasFailed] = useState(false);
  const { place, map } = useMap(origin ?? defaultCenter, ZOOM);
  useEffect(() => {
    // The map is a string while it loads or after it has failed; a place without a point leaves
    // nothing to ask for.
    if (typeof map === "string" || !origin || !destination) return;
    const asking = setTimeout(() => {
      map.drawRoute(origin, destination).catch((error: unknown) => {
        console.error("no route:", error);
        setHasFailed(true);
      });
    }, ROUTE_DELAY);
    // Leaving within the half second means that no route is asked for.
    return () => clearTimeout(asking);
  }, [map, origin, destination]);
  const markers = generateMarkers(locations);
  return (
    <MapArea place={place} map={map} name="Way by car" instead={<PlaceList markers={markers} />}>
      {hasFailed && origin && destination && (
        <>
          <StraightWay from={origin} to={destination} />
          <PlaceMarkers markers={markers} />
        </>
      )}
    </MapArea>
  );
}
