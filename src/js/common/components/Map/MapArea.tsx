import type { ReactElement } from "react";
import { EmptyListNotice } from "../EmptyListNotice";
import { Loading } from "../Loading";
import type { MapMarker } from "./generateMarkers";
import classes from "./Map.module.css";
import type { useMap } from "./useMap";

type MapAreaProps = ReturnType<typeof useMap> & { height: number; markers: MapMarker[] };

/** The map, or at least the addresses that it would show. */
export function MapArea({ place, map, height, markers }: MapAreaProps): ReactElement {
  if (map !== "off" && map !== "failed") {
    return (
      <>
        <div ref={place} style={{ height }} />
        <Loading show={map === "loading"} />
      </>
    );
  }
  return (
    <>
      <EmptyListNotice glyph="info-circle">
        {map === "off" ? "Maps are not set up." : "The map can't be shown at the moment."}
      </EmptyListNotice>
      <ul className={classes.places}>
        {markers.map((marker) => (
          <li key={marker.title}>
            <PlaceDetails {...marker} />
          </li>
        ))}
      </ul>
    </>
  );
}

export function PlaceDetails({ title, content, distance }: MapMarker): ReactElement {
  return (
    <div className={classes.details}>
      <b>{title}</b>
      <i className="selectable-text">{content}</i>
      {distance && (
        <span>
          <b>Distance</b> <i>{distance}</i>
        </span>
      )}
    </div>
  );
}
