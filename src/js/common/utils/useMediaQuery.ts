import { useCallback, useSyncExternalStore } from "react";

/** Whether it holds just now, for what a style sheet can't decide. */
export function useMediaQuery(query: MediaQueryList): boolean {
  const watch = useCallback(
    (onChange: () => void) => {
      query.addEventListener("change", onChange);
      return () => query.removeEventListener("change", onChange);
    },
    [query],
  );
  return useSyncExternalStore(watch, () => query.matches);
}
