/// <reference types="google.maps" />
import { importLibrary, setOptions } from "@googlemaps/js-api-loader";
import type { Maps } from "./maps";

const OPTIONS = { v: "3.exp", libraries: ["geometry", "drawing", "places"], language: "en" };

/**
 * Options are set once for the page, before the first library is imported, so a key given with a
 * later map has no effect.
 */
let isSetUp = false;

export const drawMap: Maps["draw"] = async (key, place, center, zoom) => {
  if (!isSetUp) setOptions({ ...OPTIONS, key });
  isSetUp = true;
  const { Map: ServiceMap, OverlayView } = await importLibrary("maps");
  const map = new ServiceMap(place, { center, zoom });
  const overlay = new OverlayView();
  const layer = document.createElement("div");
  // Without pointer events the empty layer lets drags and clicks through to the map.
  Object.assign(layer.style, { position: "absolute", pointerEvents: "none" });
  OverlayView.preventMapHitsAndGesturesFrom(layer);
  let size = { width: 0, height: 0 };

  /** The service moves all that lies on the map with it; the layer is brought back over what is in view. */
  function cover(): void {
    const projection = overlay.getProjection();
    const centre = map.getCenter() ?? null;
    // The same centre is measured in the pane that moves with the map and in the fixed container.
    // If it lies at 260 in the pane and at 200 in the container, the layer's left becomes 60px,
    // which puts its corner on the container's.
    const moved = projection.fromLatLngToDivPixel(centre);
    const shown = centre && projection.fromLatLngToContainerPixel(centre);
    if (!moved || !shown) return;
    size = { width: place.clientWidth, height: place.clientHeight };
    Object.assign(layer.style, {
      left: `${moved.x - shown.x}px`,
      top: `${moved.y - shown.y}px`,
      width: `${size.width}px`,
      height: `${size.height}px`,
    });
    // Sent last, so that listeners already find the new size and position.
    layer.dispatchEvent(new Event("moved"));
  }

  // The projection exists only once the overlay has been added; the view is not handed out before,
  // as pixelOf needs it.
  await new Promise<void>((resolve) => {
    overlay.onAdd = () => {
      overlay.getPanes()?.floatPane.append(layer);
      resolve();
    };
    overlay.draw = cover;
    overlay.setMap(map);
  });
  // The overlay's own draw does not run while the map is merely dragged.
  map.addListener("bounds_changed", cover);

  return {
    layer,
    size: () => size,
    pixelOf: (point) => overlay.getProjection().fromLatLngToContainerPixel(point) ?? { x: 0, y: 0 },
    centre(point, nearness) {
      map.setCenter(point);
      map.setZoom(nearness);
    },
    fit: (bounds) => map.fitBounds(bounds),
    async drawRoute(origin, destination) {
      const { DirectionsRenderer, DirectionsService, TravelMode } = await importLibrary("routes");
      const directions = await new DirectionsService().route({ origin, destination, travelMode: TravelMode.DRIVING });
      new DirectionsRenderer({ map, directions });
    },
  };
};
