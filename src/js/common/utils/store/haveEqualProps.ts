import { is, Map as PersistentMap } from "immutable";

/** For a `memo` whose persistent values are made anew at each drawing, mostly with the same in them. */
export function haveEqualProps(former: object, next: object): boolean {
  return is(PersistentMap(Object.entries(former)), PersistentMap(Object.entries(next)));
}
