import type { KeyboardEvent } from "react";

/**
 * For the input of the toolkit's lists. An open one would take the key for a choice: whoever goes on to the next field
 * would add the marked entry, or take away the one chosen last.
 */
export function leaveByTab(event: KeyboardEvent): void {
  if (event.key === "Tab") event.stopPropagation();
}
