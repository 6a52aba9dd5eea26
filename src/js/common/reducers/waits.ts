import { List } from "immutable";

/** Somebody who waits under the busy overlay. One that can be cancelled is the function that does it. */
export type Wait = object;

export type Waits = List<Wait> | undefined;

export const withWait = (waits: Waits, wait: Wait = {}): List<Wait> => (waits ?? List()).push(wait);

/** Without a wait of its own, everybody's ends. */
export function withoutWait(waits: Waits, wait: Wait | undefined): List<Wait> {
  return wait && waits ? waits.filter((other) => other !== wait) : List();
}
