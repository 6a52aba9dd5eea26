import type { ReactElement } from "react";
import { Marker, type MarkerProps } from "./Marker";

export const MIN_MARKER_SIZE = 48;
export const MAX_MARKER_SIZE = 80;

/** Where a count stands among the others on its map. */
export type CountScale = { count: number; minCount: number; maxCount: number };

type CountMarkerProps = Omit<MarkerProps, "size"> & CountScale;

const COLOUR = "#2b7294";
/** What a colour made of no number reads. */
const NO_COLOUR = "#NANNANNAN";

/** The larger the count, the larger it is. */
export function CountMarker({ count, minCount, maxCount, color, ...marker }: CountMarkerProps): ReactElement {
  const ground = color && color !== NO_COLOUR ? color : COLOUR;
  return <Marker {...marker} color={ground} size={markerSize({ count, minCount, maxCount })} />;
}

export function scaleOf(entries: readonly { count: number }[]): Omit<CountScale, "count"> {
  const counts = entries.map(({ count }) => count);
  return { minCount: Math.min(...counts), maxCount: Math.max(...counts) };
}

function markerSize({ count, minCount, maxCount }: CountScale): number {
  const share = maxCount > minCount ? (count - minCount) / (maxCount - minCount) : 0;
  return MIN_MARKER_SIZE + (MAX_MARKER_SIZE - MIN_MARKER_SIZE) * share;
}
