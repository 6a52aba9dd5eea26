import { useSyncExternalStore } from "react";

/** What is read from the clock; whoever shows it is drawn again when it changes. */
export function useOverTime<Result>(read: () => Result): Result {
  useSyncExternalStore(everySecond, () => JSON.stringify(read()));
  return read();
}

function everySecond(onTick: () => void): () => void {
  const timer = setInterval(onTick, 1000);
  return () => clearInterval(timer);
}
