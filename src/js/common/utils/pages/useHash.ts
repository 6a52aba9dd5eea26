import { useSyncExternalStore } from "react";
import { history } from "./history";

/** The address from its "#" on, for what is drawn by it. */
export function useHash(): string {
  return useSyncExternalStore(history.listen, () => window.location.hash);
}
