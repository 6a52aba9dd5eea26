import { useCallback, useLayoutEffect, useRef } from "react";

/** One function for as long as the component lives, so that what it is handed to need not be drawn again. */
export function useSteadyCallback<Args extends unknown[]>(
  callback: ((...args: Args) => void) | undefined,
): (...args: Args) => void {
  const latest = useRef(callback);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  return useCallback((...args) => latest.current?.(...args), []);
}
