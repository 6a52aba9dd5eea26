/** The dialog that opened last: it lies over everything else. */
export function topmostDialog(): Element | undefined {
  return [...document.querySelectorAll("[role=dialog][aria-modal=true]")].at(-1);
}

/** Whether no dialog lies over this place. */
export function isOnTopmostScreen(place: Element | null): boolean {
  const dialog = topmostDialog();
  return place !== null && (!dialog || dialog.contains(place));
}
