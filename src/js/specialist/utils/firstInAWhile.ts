/**
 * For what must not happen again at once: true the first time, and then not before nobody has asked for so many
 * milliseconds. Each key has a rest of its own.
 */
export function firstInAWhile(rest: number): (key?: unknown) => boolean {
  const lastAsked = new Map<unknown, number>();
  return (key) => {
    const now = performance.now();
    const hasRested = now - (lastAsked.get(key) ?? Number.NEGATIVE_INFINITY) >= rest;
    lastAsked.set(key, now);
    return hasRested;
  };
}
