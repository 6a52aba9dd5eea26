import { useEffect, useRef, useState } from "react";
import { isEmbedded } from "../../utils/device";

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

/** The desktop host has a lock of its own: inside it the page stays open. */
export function useIdleLock(): IdleLock {
  const [idle, setIdle] = useState(false);
  const lastActivityTime = useRef(0);
  const movement = useRef<ReturnType<typeof setTimeout>>(undefined);

  const noteActivity = (): void => {
    lastActivityTime.current = Date.now();
  };

  useEffect(() => {
    if (isEmbedded()) return;
    lastActivityTime.current = Date.now();
    const check = setInterval(() => {
      if (Date.now() - lastActivityTime.current > IDLE_INTERVAL) setIdle(true);
    }, CHECK_IDLE_PERIOD);
    return () => clearInterval(check);
  }, []);

  return {
    idle,
    noteMovement() {
      clearTimeout(movement.current);
      movement.current = setTimeout(noteActivity, DEBOUNCE_DELAY);
    },
    resume() {
      noteActivity();
      setIdle(false);
    },
  };
}
