import { is, isList, type List, type Map as PersistentMap } from "immutable";
import { keyOf } from "../../common/utils/keepUnchanged";
import type { ConfiguredNode } from "./configurationNode";

type Fields = PersistentMap<string, unknown>;
type Items = List<unknown>;

/** A node as others have left it by now, with what was edited of the `stored` one. */
export function withEdits(
  latest: ConfiguredNode | undefined,
  stored: ConfiguredNode | undefined,
  edited: ConfiguredNode,
) {
  const [now, former] = [latest, stored] as unknown as (Fields | undefined)[];
  const changes = (edited as unknown as Fields)
    .filterNot((value, field) => is(value, former?.get(field)))
    .map((value, field) => listWithEdits(now?.get(field), former?.get(field), value));
  return now ? now.merge(changes) : changes;
}

/** Items that nobody has edited here are there, or have gone, as others want it. */
function listWithEdits(latest: unknown, stored: unknown, edited: unknown): unknown {
  if (!isList(latest) || !isList(stored) || !isList(edited)) return edited;
  const own = edited.flatMap((item) => (is(item, sameIn(stored, item)) ? [sameIn(latest, item)] : [item]));
  const others = latest.filterNot((item) => Boolean(sameIn(stored, item) ?? sameIn(edited, item)));
  return own.filter((item) => item !== undefined).concat(others);
}

const sameIn = (items: Items, item: unknown): unknown => items.find((one) => keyOf(one) === keyOf(item));
