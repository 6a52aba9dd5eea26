/*
 * Turns markers into icons on the map, each with its details handed on as a ready element.
 */
import type { ReactElement } from "react";
import type { MapMarker } from "./generateMarkers";
import { ICON_SIZE } from "./icons";
import classes from "./Map.module.css";
import { Marker } from "./Marker";
import { PlaceDetails } from "./PlaceDetails";

/** Those whose place is known. */
export function PlaceMarkers({ markers }: { markers: MapMarker[] }): ReactElement[] {
  // An empty array adds nothing to the flattened result, so a marker without coordinates drops out
  // here.
  return markers.flatMap((marker) => {
    const { title, icon, position } = marker;
    if (!position) return [];
    return (
      <Marker key={title} position={position} heading={title} size={ICON_SIZE} details={<PlaceDetails {...marker} />}>
        <img src={icon} alt="" className={classes.icon} />
      </Marker>
    );
  });
}
