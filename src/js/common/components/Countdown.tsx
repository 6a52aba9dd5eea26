/*
 * Shows the seconds left until a given moment and calls back once it has passed.
 */
import { type ReactElement, useEffect, useEffectEvent, useState } from "react";

const TICK = 250;

type CountdownProps = {
  /** Milliseconds since the epoch. */
  until: number;
  onEnd: () => void;
};

/** The whole seconds left, in brackets. */
export function Countdown({ until, onEnd }: CountdownProps): ReactElement {
  const [now, setNow] = useState(Date.now);
  // Calls the latest onEnd without being a dependency, so a new callback does not restart the
  // timer.
  const end = useEffectEvent(onEnd);

  useEffect(() => {
    const timer = setInterval(() => {
      setNow(Date.now());
      if (Date.now() < until) return;
      // Stopped before the callback, so onEnd runs once for each value of until.
      clearInterval(timer);
      end();
    }, TICK);
    return () => clearInterval(timer);
  }, [until]);

  // Rounded up: 1200 ms left shows (2).
  return (
    <span role="timer" aria-label="Seconds left">
      ({Math.max(0, Math.ceil((until - now) / 1000))})
    </span>
  );
}
