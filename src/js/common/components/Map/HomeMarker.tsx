/*
 * Draws a place as a pin with a hospital icon, whose pop-over shows the name and address. The
 * coordinates are not checked here; FiguresMap filters out places without them first.
 */
import type { ReactElement } from "react";
import type { Place } from "../../records/figures/ReferrerStatistics";
import { Marker } from "./Marker";
import { pointAt } from "./positions";

const SIZE = 32;

/** The organisation itself, or one of its sites. */
export function HomeMarker({ home }: { home: Place }): ReactElement {
  return (
    <Marker
      position={pointAt(home)}
      heading={home.name}
      size={SIZE}
      color="var(--accent)"
      isPin
      details={<span className="selectable-text">{home.address}</span>}
    >
      <i className="fa fa-hospital-o" aria-hidden="true" />
    </Marker>
  );
}
