/*
 * Turns the places of a case into markers and keeps all of them in view. New markers lead to new
 * bounds, these to a new lookAtAll, and the layout effect then runs it. MapArea calls the same
 * function whenever a pop-over is toggled, which undoes any panning by hand.
 */
import {
  type ReactElement,
  type Ref,
  useCallback,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useState,
} from "react";
import { type CaseLocations, generateMarkers } from "./generateMarkers";
import { boundsOf, defaultCenter, middleOf, padBounds } from "./geometry";
import { MapArea } from "./MapArea";
import { PlaceList } from "./PlaceList";
import { PlaceMarkers } from "./PlaceMarkers";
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
export function Locations({ locations, height, ref }: LocationsProps): ReactElement {
  const [{ markers, round }, setShown] = useState(() => ({ markers: generateMarkers(locations), round: 0 }));
  // A parent changes the places through this handle, since a new locations prop is ignored after
  // the first render. Each call raises round, the key of PlaceMarkers, so the markers are mounted
  // afresh and none keeps its state.
  useImperativeHandle(
    ref,
    () => ({ setLocation: (next) => setShown((now) => ({ markers: generateMarkers(next), round: now.round + 1 })) }),
    [],
  );
  const bounds = useMemo(() => {
    // Markers without a position drop out here but remain in the list shown when there is no map.
    const points = markers.flatMap(({ position }) => position ?? []);
    return { ...boundsOf(points.length > 0 ? points : [defaultCenter]), areSeveral: points.length > 1 };
  }, [markers]);
  const { place, map } = useMap(middleOf(bounds), ZOOM);

  const lookAtAll = useCallback(() => {
    if (typeof map === "string") return;
    // A single point has no extent to fit, so centre and zoom settle the view; with several, the
    // fit comes afterwards and decides.
    map.centre(middleOf(bounds), ZOOM);
    if (bounds.areSeveral) map.fit(padBounds(bounds, MARGIN));
  }, [map, bounds]);
  useLayoutEffect(lookAtAll, [lookAtAll]);

  return (
    <MapArea
      place={place}
      map={map}
      name="Map"
      height={height}
      instead={<PlaceList markers={markers} />}
      severalOpen
      onToggled={lookAtAll}
    >
      <PlaceMarkers key={round} markers={markers} />
    </MapArea>
  );
}
