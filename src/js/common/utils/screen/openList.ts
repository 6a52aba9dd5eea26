import type { KeyboardEvent } from "react";

/** For a browser's list: an arrow on the closed one would choose each entry that it passes, with all that follows. */
export function openList(event: KeyboardEvent<HTMLSelectElement>): void {
  // Browsers without it open the list themselves.
  if (!event.key.startsWith("Arrow") || !event.currentTarget.showPicker) return;
  event.preventDefault();
  event.currentTarget.showPicker();
}
