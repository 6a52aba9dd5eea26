import { useLayoutEffect, useMemo, useRef } from "react";

type Callbacks = { [Name in string]?: (...args: never[]) => unknown };

/**
 * The callbacks as functions that stay the same for as long as the same ones are given, so that what they are handed
 * to need not be drawn again.
 */
export function useSteadyCallbacks<Given extends Callbacks>(callbacks: Given): Given {
  const latest = useRef(callbacks);
  useLayoutEffect(() => {
    latest.current = callbacks;
  });
  const given = Object.keys(callbacks)
    .filter((name) => callbacks[name])
    .join(" ");
  return useMemo(() => {
    const steady = (name: string) => (...args: never[]) => latest.current[name]?.(...args);
    return Object.fromEntries(given.split(" ").map((name) => [name, steady(name)])) as Given;
  }, [given]);
}
