import { type RefObject, useEffect, useEffectEvent } from "react";
import { isOnTopmostScreen } from "../../utils/screen/topmostDialog";

/** Who wants pasted files; the one shown last gets them. */
const listeners: object[] = [];

/** Files that are pasted anywhere on the page, unless a dialog lies over the place that takes them. */
export function usePastedFiles(place: RefObject<Element | null>, onFiles: (files: File[]) => void): void {
  const take = useEffectEvent(onFiles);
  useEffect(() => {
    const self = {};
    listeners.push(self);
    function onPaste(event: ClipboardEvent): void {
      if (listeners.at(-1) !== self || isText(event) || !isOnTopmostScreen(place.current)) return;
      const files = [...(event.clipboardData?.files ?? [])];
      if (files.length > 0) take(files);
    }
    window.addEventListener("paste", onPaste);
    return () => {
      window.removeEventListener("paste", onPaste);
      listeners.splice(listeners.indexOf(self), 1);
    };
  }, [place]);
}

/**
 * A word processor puts a picture of the text beside it: in a text field the text is meant. A picture from a web page
 * comes with its mark-up alone.
 */
function isText({ target, clipboardData }: ClipboardEvent): boolean {
  const isTextField = target instanceof Element && target.closest("input, textarea, [contenteditable]") !== null;
  return isTextField && Boolean(clipboardData?.types.includes("text/plain"));
}
