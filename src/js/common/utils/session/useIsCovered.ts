import { useSyncExternalStore } from "react";
import { coverOfPage, watchCover } from "./sharedSession";

/** The page is locked, or somebody else has signed in: nobody sees what is on it. */
export const useIsCovered = (): boolean => useSyncExternalStore(watchCover, coverOfPage) !== null;
