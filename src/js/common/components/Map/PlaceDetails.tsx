/*
 * Renders a marker's address and, unless the distance is an empty text, a labelled line with that
 * distance.
 */
import type { ReactElement } from "react";
import type { MapMarker } from "./generateMarkers";
import classes from "./Map.module.css";

export function PlaceDetails({ content, distance }: MapMarker): ReactElement {
  return (
    <div className={classes.details}>
      <i className="selectable-text">{content}</i>
      {distance && (
        <span>
          <b>Distance</b> <i>{distance}</i>
        </span>
      )}
    </div>
  );
}
