import { useLayoutEffect, useRef, useState } from "react";

type Callback = (...args: unknown[]) => unknown;

/**
 * The same props, with callbacks that stay the same functions however often their owner makes new ones: a `memo` that
 * is handed them is drawn again only when a value changes.
 */
export function useSteadyProps<Props extends object>(props: Props): Props {
  const latest = useRef(props as Record<string, unknown>);
  useLayoutEffect(() => {
    latest.current = props as Record<string, unknown>;
  });
  const [callbacks] = useState(() => new Map<string, Callback>());

  const steady = (name: string): Callback => {
    const callback = callbacks.get(name) ?? ((...args) => (latest.current[name] as Callback)(...args));
    callbacks.set(name, callback);
    return callback;
  };
  const entries = Object.entries(props).map(([name, value]) => [
    name,
    typeof value === "function" ? steady(name) : value,
  ]);
  return Object.fromEntries(entries) as Props;
}
