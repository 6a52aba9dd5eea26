import type { KeyboardEvent } from "react";

/** In the toolkit's trees Enter only opens and closes a node that has others below it, which the arrows do as well. */
export function chooseByEnter(event: KeyboardEvent): void {
  if (event.key !== "Enter") return;
  event.preventDefault();
  event.stopPropagation();
  event.target.dispatchEvent(new window.KeyboardEvent("keydown", { key: " ", bubbles: true }));
}
