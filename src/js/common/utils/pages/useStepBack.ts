import { useEffect, useRef } from "react";
import { closeByStepBack } from "./historyEntries";

/**
 * For a dialog that "Back" closes, in place of leaving the page below; a link closes it with that page. `close` may ask
 * first, and stay. `isPage`: for the page's own screens, each of which leads back to the one before.
 */
export function useStepBack(close: () => void, isOpen = true, isPage = false): void {
  const latest = useRef(close);
  useEffect(() => {
    latest.current = close;
  });
  useEffect(() => (isOpen ? closeByStepBack(() => latest.current(), isPage) : undefined), [isOpen, isPage]);
}
