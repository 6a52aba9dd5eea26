import { useRef } from "react";

/** A key that changes with the object: what is drawn under it starts afresh for each new one. */
export function useIdentityKey(object: unknown): number {
  const current = useRef({ object, key: 0 });
  if (current.current.object !== object) current.current = { object, key: current.current.key + 1 };
  return current.current.key;
}
