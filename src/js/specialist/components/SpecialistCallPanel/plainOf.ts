import { isCollection, isMap } from "immutable";

const made = new WeakMap<object, unknown>();

/**
 * `toJS`, with each part made only once: what has not changed since is the same object again, so that a `memo` can tell.
 * Nobody may change what comes out.
 */
export function plainOf(value: unknown): unknown {
  if (!isCollection(value)) return value;
  if (!made.has(value)) {
    const plain = isMap(value)
      ? Object.fromEntries(Array.from(value, ([key, part]) => [key, plainOf(part)]))
      : Array.from(value, plainOf);
    made.set(value, plain);
  }
  return made.get(value);
}
