/*
 * Keeps the window's inner size in state and measures it anew once resizing has paused for 100 ms,
 * so a dragged edge doesn't redraw the viewer at each event.
 */
import { useEffect, useState } from "react";
import type { Size } from "./geometry";

const REDRAW_DELAY = 100;

const windowSize = (): Size => ({ width: window.innerWidth, height: window.innerHeight });

/** The room of the viewer, which fills the window. */
export function useBox(): Size {
  const [box, setBox] = useState(windowSize);
  useEffect(() => {
    let redraw: ReturnType<typeof setTimeout>;
    const measure = (): void => {
      clearTimeout(redraw);
      redraw = setTimeout(() => setBox(windowSize()), REDRAW_DELAY);
    };
    window.addEventListener("resize", measure);
    return () => {
      // A measurement still waiting must not outlive the viewer.
      clearTimeout(redraw);
      window.removeEventListener("resize", measure);
    };
  }, []);
  return box;
}
