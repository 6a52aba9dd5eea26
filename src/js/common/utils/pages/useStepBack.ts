import { useEffect, useRef } from "react";
import { closeByStepBack } from "./historyEntries";

/** For a dialog that "Back" closes, in place of leaving the page below. `close` may ask first, and stay. */
export function useStepBack(close: () => void, isOpen = true): void {
  const latest = useRef(close);
  useEffect(() => {
    latest.current = close;
  });
  useEffect(() => (isOpen ? closeByStepBack(() => latest.current()) : undefined), [isOpen]);
}
