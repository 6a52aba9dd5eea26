import { isOnTopmostScreen } from "../screen/topmostDialog";

/**
 * For the page's start. Chromium undoes whatever was written last on the page, wherever the focus is: under a dialog
 * nobody would see what they lose. Editors of formatted texts undo by themselves once they hear of it.
 */
export function undoInSight(): void {
  window.addEventListener("beforeinput", refuseUnseen, true);
}

function refuseUnseen(event: InputEvent): void {
  const text = event.target as Element;
  const isInUse = text.contains(document.activeElement) || isOnTopmostScreen(text);
  if (isInUse || !event.inputType.startsWith("history")) return;
  event.preventDefault();
  event.stopPropagation();
}
