import type { MapView, Point } from "../../../platform/maps";

/** Tells an element's style sheet where on the map it is. Out of view, nothing can be focused either. */
export function placeAt(element: HTMLElement | null, map: MapView, position: Point): void {
  if (!element) return;
  const { x, y } = map.pixelOf(position);
  const { width, height } = map.size();
  element.style.setProperty("--x", `${x}px`);
  element.style.setProperty("--y", `${y}px`);
  element.hidden = x < 0 || x > width || y < 0 || y > height;
  element.dataset.half = y < height / 2 ? "upper" : "lower";
}
