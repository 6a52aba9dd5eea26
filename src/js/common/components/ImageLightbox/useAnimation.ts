import { useEffect, useState } from "react";

/** True for the time of an animation, from each start anew. */
export function useAnimation(duration: number): [isRunning: boolean, start: () => void] {
  const [run, setRun] = useState(0);
  useEffect(() => {
    if (run === 0) return;
    const end = setTimeout(() => setRun(0), duration);
    return () => clearTimeout(end);
  }, [run, duration]);
  return [run > 0, () => setRun((former) => former + 1)];
}
