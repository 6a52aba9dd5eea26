import { type ReactElement, type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { type MinutesAndSeconds, minutesAndSeconds } from "../../utils/times/minutesAndSeconds";

const TICK = 250;

type CountdownProps = {
  /** Milliseconds since the epoch. */
  until: number;
  /** `serverNow` where the server has set the end. */
  clock?: () => number;
  onEnd: () => void;
  renderer?: (left: MinutesAndSeconds) => ReactNode;
};

/** The time left; without a renderer the whole seconds, in brackets. */
export function Countdown({ until, clock = Date.now, onEnd, renderer }: CountdownProps): ReactElement {
  const [now, setNow] = useState(clock);
  const end = useEffectEvent(onEnd);

  useEffect(() => {
    const timer = setInterval(() => {
      setNow(clock());
      if (clock() < until) return;
      clearInterval(timer);
      end();
    }, TICK);
    return () => clearInterval(timer);
  }, [until, clock]);

  const seconds = Math.max(0, Math.ceil((until - now) / 1000));
  if (renderer) return <span role="timer">{renderer(minutesAndSeconds(seconds))}</span>;
  return (
    <span role="timer" aria-label="Seconds left">
      ({seconds})
    </span>
  );
}
