import { useEffect, useState } from "react";

/** Where the focus has been, the latest place last. An entry of a menu is none: it goes as soon as it is chosen. */
const places = new Set<Element>();

export const focusPlaces = (): Element[] => [...places];

function notePlace(): void {
  const place = document.activeElement;
  for (const former of places) {
    if (former === place || !former.isConnected) places.delete(former);
  }
  if (place && place !== document.body && !place.closest("[role=menu]")) places.add(place);
}

notePlace();
window.addEventListener("focusin", notePlace);

/** To the latest of the places that is still there to take it. */
export function returnFocus(former: Element[]): void {
  for (const place of [...former].reverse()) {
    if (document.activeElement !== document.body) return;
    // It takes no keys for a while, and gets the focus back after that.
    if (place.isConnected && place.closest("[inert]")) return;
    if (place instanceof HTMLElement) place.focus({ preventScroll: true });
  }
}

/**
 * What waits for its own work to end can't keep the focus, which the browser then gives to nobody. The dialog that began
 * the work has gone.
 */
const isWithheld = (): boolean =>
  [...places].findLast((place) => place.isConnected)?.matches(":disabled, [inert] *") ?? false;

/** For what lies over the page while it is mounted: the focus goes back to where it was before. */
export function useFocusReturn(): void {
  // What has the focus later may be part of the page below, on the way round the buttons of a dialog.
  const [former] = useState(focusPlaces);
  // What opens by itself while nothing has the focus must not bring up a phone's keyboard in the end.
  const [hadFocus] = useState(() => document.activeElement !== document.body || isWithheld());
  useEffect(() => (hadFocus ? () => returnFocus(former) : undefined), [hadFocus, former]);
}
