import { type ReactElement, type ReactNode, useEffect, useState } from "react";
import { type MinutesAndSeconds, minutesAndSeconds } from "../../../common/utils/minutesAndSeconds";

const TICK = 250;

type CountupProps = {
  /** Milliseconds since the epoch; left out, the count begins when it is first shown. */
  since?: number;
  renderer: (elapsed: MinutesAndSeconds) => ReactNode;
  className?: string;
};

/** The time that has passed. */
export function Countup({ since, renderer, className }: CountupProps): ReactElement {
  const [shownAt] = useState(Date.now);
  const [now, setNow] = useState(shownAt);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), TICK);
    return () => clearInterval(timer);
  }, []);
  const elapsed = Math.max(0, Math.floor((now - (since ?? shownAt)) / 1000));
  return (
    <span role="timer" className={className}>
      {renderer(minutesAndSeconds(elapsed))}
    </span>
  );
}
