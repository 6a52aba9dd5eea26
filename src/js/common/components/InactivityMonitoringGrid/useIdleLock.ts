import { useEffect, useRef, useState } from "react";
import { isEmbedded } from "../../utils/device";
import { lastActivity, noteActivity } from "../../utils/sharedSession";

/** How long the pointer rests before its movement counts. */
const DEBOUNCE_DELAY = 1000;
const CHECK_IDLE_PERIOD = 15_000;
const IDLE_INTERVAL = 15 * 60_000;

type IdleLock = {
  idle: boolean;
  noteMovement: () => void;
  /** The only way out of the lock. */
  resume: () => void;
};

export const isOverdue = (): boolean => Date.now() - lastActivity() > IDLE_INTERVAL;

/** Work in one tab keeps all of them open. The desktop host has a lock of its own: inside it the page stays open. */
export function useIdleLock(): IdleLock {
  const [idle, setIdle] = useState(false);
  const movement = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    if (isEmbedded()) return;
    noteActivity();
    const check = setInterval(() => {
      if (isOverdue()) setIdle(true);
    }, CHECK_IDLE_PERIOD);
    return () => clearInterval(check);
  }, []);

  return {
    idle,
    noteMovement() {
      clearTimeout(movement.current);
      if (idle || isEmbedded()) return;
      // A machine that slept checks nothing: whoever wakes it may be somebody else.
      if (isOverdue()) setIdle(true);
      else movement.current = setTimeout(() => isOverdue() || noteActivity(), DEBOUNCE_DELAY);
    },
    resume() {
      noteActivity();
      setIdle(false);
    },
  };
}
