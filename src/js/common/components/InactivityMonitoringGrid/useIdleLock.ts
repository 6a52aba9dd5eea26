import { useEffect, useRef, useSyncExternalStore } from "react";
import { isEmbedded } from "../../utils/screen/device";
import {
  type Cover,
  coverOfPage,
  isOverdue,
  lookAround,
  noteActivity,
  watchCover,
} from "../../utils/session/sharedSession";

/** How long the pointer rests before its movement counts. */
const DEBOUNCE_DELAY = 1000;
const CHECK_IDLE_PERIOD = 15_000;

type IdleLock = { cover: Cover | null; noteMovement: () => void };

/** Work in one tab keeps all of them open. Only a sign-in opens a page that is covered. */
export function useIdleLock(): IdleLock {
  const cover = useSyncExternalStore(watchCover, coverOfPage);
  const movement = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    const check = setInterval(lookAround, CHECK_IDLE_PERIOD);
    return () => clearInterval(check);
  }, []);

  return {
    cover,
    noteMovement() {
      clearTimeout(movement.current);
      if (cover || isEmbedded()) return;
      // A machine that slept checks nothing: whoever wakes it may be somebody else.
      if (isOverdue()) lookAround();
      else movement.current = setTimeout(() => isOverdue() || noteActivity(), DEBOUNCE_DELAY);
    },
  };
}
