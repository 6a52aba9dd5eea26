import { type RefObject, useEffect, useRef, useState } from "react";
import { type MapView, maps, type Point } from "../../../platform/maps";
import { MAPS_KEY } from "../../utils/server/settings";

/** The user waits under an overlay; a map is not worth more. */
const PATIENCE = 10_000;

type MapState = "loading" | "failed" | MapView;

/** Draws a map into `place`. */
export function useMap(centre: Point, zoom: number): { place: RefObject<HTMLDivElement | null>; map: MapState } {
  const place = useRef<HTMLDivElement>(null);
  // Keeps the first centre and zoom: later values neither move the map nor draw it again.
  const [start] = useState({ centre, zoom });
  const [map, setMap] = useState<MapState>("loading");

  useEffect(() => {
    if (!place.current) return;
    // Only the first outcome counts. A map that arrives after the time ran out is ignored, and a
    // late failure can't replace a map.
    const settle = (next: MapState): void => setMap((now) => (now === "loading" ? next : now));
    function giveUp(error: unknown): void {
      console.error("no map:", error);
      settle("failed");
    }
    // The third argument is handed to giveUp as its error, so a timeout is logged like any other
    // failure.
    const patience = setTimeout(giveUp, PATIENCE, "the service takes too long");
    maps()
      .draw(MAPS_KEY, place.current, start.centre, start.zoom)
      .then(settle, giveUp)
      .finally(() => clearTimeout(patience));
    return () => clearTimeout(patience);
  }, [start]);
  return { place, map };
}
