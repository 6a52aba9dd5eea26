import { coverOfPage } from "../session/sharedSession";

/** A click that brings somebody back to the window begins soon after that. */
const PRESS_DELAY = 100;

/**
 * For a list that is fetched anew when its person comes back to the window: at once, while nobody aims at a row yet, but
 * only after the click that brings them back. Behind the lock nothing is fetched: its end brings the whole view anew. What
 * comes back ends it.
 */
export function onReturn(refresh: () => unknown): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let isDue = false;
  function begin(): void {
    clearTimeout(timer);
    if (isDue) timer = setTimeout(end, PRESS_DELAY);
  }
  function end(): void {
    isDue = false;
    if (!coverOfPage()) refresh();
  }
  const listeners = {
    focus() {
      isDue = true;
      begin();
    },
    pointerdown: () => clearTimeout(timer),
    pointerup: begin,
    pointercancel: begin,
  };
  for (const [event, listener] of Object.entries(listeners)) window.addEventListener(event, listener);
  return () => {
    clearTimeout(timer);
    for (const [event, listener] of Object.entries(listeners)) window.removeEventListener(event, listener);
  };
}
