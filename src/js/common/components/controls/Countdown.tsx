import { type ReactElement, type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { type MinutesAndSeconds, minutesAndSeconds } from "../../utils/times/minutesAndSeconds";

const TICK = 250;

type CountdownProps = {
  /** Milliseconds since the epoch. */
  until: number;
  onEnd: () => void;
  renderer?: (left: MinutesAndSeconds) => ReactNode;
};

/** The time left; without a renderer the whole seconds, in brackets. */
export function Countdown({ until, onEnd, renderer }: CountdownProps): ReactElement {
  const [now, setNow] = useState(Date.now);
  const end = useEffectEvent(onEnd);

  useEffect(() => {
    const timer = setInterval(() => {
      setNow(Date.now());
      if (Date.now() < until) return;
      clearInterval(timer);
      end();
    }, TICK);
    return () => clearInterval(timer);
  }, [until]);

  const seconds = Math.max(0, Math.ceil((until - now) / 1000));
  if (renderer) return <span role="timer">{renderer(minutesAndSeconds(seconds))}</span>;
  return (
    <span role="timer" aria-label="Seconds left">
      ({seconds})
    </span>
  );
}
