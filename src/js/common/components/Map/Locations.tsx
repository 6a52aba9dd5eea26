import { type ReactElement, type Ref, useEffect, useImperativeHandle, useMemo, useState } from "react";
import { createPortal } from "react-dom";
import type { MapView, Point } from "../../../platform/maps";
import { type CaseLocations, generateMarkers, type MapMarker } from "./generateMarkers";
import { boundsOf, defaultCenter, middleOf, padBounds } from "./geometry";
import { MapArea, PlaceDetails } from "./MapArea";
import { useMap } from "./useMap";

const ZOOM = 13;
const MARGIN = 0.15;

type LocationsProps = {
  /** As they are when the map is opened. */
  locations: CaseLocations;
  height?: number;
  ref?: Ref<{ setLocation: (locations: CaseLocations) => void }>;
};

/** Where the people of a case are, and how far that is from the hospital. */
export function Locations({ locations, height = 500, ref }: LocationsProps): ReactElement {
  const [markers, setMarkers] = useState(() => generateMarkers(locations));
  useImperativeHandle(ref, () => ({ setLocation: (next) => setMarkers(generateMarkers(next)) }), []);
  const pins = useMemo(() => markers.flatMap(pinOf), [markers]);
  const points = useMemo(() => (pins.length > 0 ? pins.map(({ position }) => position) : [defaultCenter]), [pins]);
  const { place, map } = useMap(middleOf(boundsOf(points)), ZOOM);

  useEffect(() => {
    if (typeof map === "string") return;
    const lookAtAll = (): void => showAll(map, points);
    map.pin(pins, lookAtAll);
    lookAtAll();
  }, [map, pins, points]);

  return (
    <>
      <MapArea place={place} map={map} height={height} markers={markers} />
      {pins.map(({ marker, info }) => createPortal(<PlaceDetails {...marker} />, info, marker.title))}
    </>
  );
}

function pinOf(marker: MapMarker) {
  const { position, title, icon } = marker;
  return position ? [{ marker, position, title, icon, info: document.createElement("div") }] : [];
}

function showAll(map: MapView, points: Point[]): void {
  const bounds = boundsOf(points);
  map.centre(middleOf(bounds), ZOOM);
  if (points.length > 1) map.fit(padBounds(bounds, MARGIN));
}
