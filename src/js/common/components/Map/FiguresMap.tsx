import { type ReactElement, type ReactNode, useLayoutEffect, useState } from "react";
import type { Point } from "../../../platform/maps";
import type { Place, Position } from "../../records/figures/ReferrerStatistics";
import { EmptyListNotice } from "../lists/EmptyListNotice";
import { boundsOf } from "./geometry";
import { HomeMarker } from "./HomeMarker";
import { MapArea } from "./MapArea";
import { pointAt, withLatLng } from "./positions";
import { useMap } from "./useMap";

const ZOOM = 13;

type FiguresMapProps = {
  /** What a screen reader calls it. */
  name: string;
  /** Of the organisation whose figures these are. */
  homes: readonly Place[];
  /** What else has to be in view when the map is opened. */
  listed: readonly Position[];
  /** Lies under the homes. */
  children: ReactNode;
};

/** Where the cases of an organisation come from, or go to. What is in view changes by hand alone. */
export function FiguresMap({ name, homes, listed, children }: FiguresMapProps): ReactElement {
  const points = [...homes, ...listed].filter(withLatLng).map(pointAt);
  const [first] = points;
  if (!first) return <EmptyListNotice glyph="info-circle">No places are known.</EmptyListNotice>;
  return (
    <OpenedMap name={name} centre={first} points={points}>
      {children}
      {homes.filter(withLatLng).map((home) => (
        <HomeMarker key={`${home.name} ${home.lat} ${home.lng}`} home={home} />
      ))}
    </OpenedMap>
  );
}

type OpenedMapProps = { name: string; centre: Point; points: Point[]; children: ReactNode };

function OpenedMap({ name, centre, points, children }: OpenedMapProps): ReactElement {
  const [bounds] = useState(() => boundsOf(points));
  const { place, map } = useMap(centre, ZOOM);
  useLayoutEffect(() => {
    const hasExtent = bounds.north > bounds.south || bounds.east > bounds.west;
    if (typeof map !== "string" && hasExtent) map.fit(bounds);
  }, [map, bounds]);
  return (
    <MapArea place={place} map={map} name={name} waiting={null}>
      {children}
    </MapArea>
  );
}
