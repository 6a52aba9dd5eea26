import { useEffect, useEffectEvent, useState } from "react";
import type { ViewerEvent } from "./mediaTypes";

/** Whoever was asked to take the viewer away, and doesn't manage to, gets it back. */
const PATIENCE = 5000;

/** Lets the viewer fade before its mounter is asked to take it away. */
export function useClosing(duration: number, onCloseRequest: (event: ViewerEvent) => void) {
  const [closing, fade] = useState<ViewerEvent | null>(null);
  const close = useEffectEvent(onCloseRequest);
  useEffect(() => {
    if (!closing) return;
    const timers = [setTimeout(() => close(closing), duration), setTimeout(() => fade(null), duration + PATIENCE)];
    return () => timers.forEach(clearTimeout);
  }, [closing, duration]);
  return { isClosing: closing !== null, fade };
}
