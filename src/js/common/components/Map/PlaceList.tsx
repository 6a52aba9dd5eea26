/*
 * Lists the markers by name with their details, including those without a position. Titles serve
 * as keys, so they must differ within one list.
 */
import type { ReactElement } from "react";
import type { MapMarker } from "./generateMarkers";
import classes from "./Map.module.css";
import { PlaceDetails } from "./PlaceDetails";

/** What the map would show. */
export function PlaceList({ markers }: { markers: MapMarker[] }): ReactElement {
  return (
    <ul className={classes.places}>
      {markers.map((marker) => (
        <li key={marker.title}>
          <b>{marker.title}</b>
          <PlaceDetails {...marker} />
        </li>
      ))}
    </ul>
  );
}
