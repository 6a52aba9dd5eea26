import { type ReactElement, type ReactNode, useEffect, useState } from "react";

type CountupProps = {
  renderer: (elapsed: { minutes: string; seconds: string }) => ReactNode;
  className?: string;
};

/** The time since it was first shown. */
export function Countup({ renderer, className }: CountupProps): ReactElement {
  const [elapsed, setElapsed] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => setElapsed((seconds) => seconds + 1), 1000);
    return () => clearInterval(timer);
  }, []);
  return (
    <span role="timer" className={className}>
      {renderer({ minutes: twoDigits(Math.floor(elapsed / 60)), seconds: twoDigits(elapsed % 60) })}
    </span>
  );
}

function twoDigits(number: number): string {
  return String(number).padStart(2, "0");
}
