/*
 * Counts seconds from its mounting and leaves their look to the caller; mounted again, it starts
 * from zero.
 */
import { type ReactElement, type ReactNode, useEffect, useState } from "react";
import { type MinutesAndSeconds, minutesAndSeconds } from "../../../utils/times/minutesAndSeconds";

type CountupProps = {
  renderer: (elapsed: MinutesAndSeconds) => ReactNode;
  className?: string;
};

/** The time since it was first shown. */
export function Countup({ renderer, className }: CountupProps): ReactElement {
  const [elapsed, setElapsed] = useState(0);
  useEffect(() => {
    // The effect runs once, so a value read from outside would stay 0; the updater gets the
    // current one.
    const timer = setInterval(() => setElapsed((seconds) => seconds + 1), 1000);
    return () => clearInterval(timer);
  }, []);
  return (
    <span role="timer" className={className}>
      {renderer(minutesAndSeconds(elapsed))}
    </span>
  );
}
