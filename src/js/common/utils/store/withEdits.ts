import { is, isList, isMap, type List } from "immutable";
import { keyOf } from "./keyOf";

/**
 * Something that was changed here, and to something else by somebody else. `place`: the names that lead to it, from the
 * record on. What was taken away is undefined.
 */
export type Clash = { place: readonly string[]; theirs: unknown; own: unknown };

/** Says which of the two stays. */
export type Settle = (clash: Clash) => unknown;

type Items = List<unknown>;
type Place = readonly string[];

/** The latest record, as others have left it, with whatever was edited of the `stored` one. */
export function withEdits<Value>(latest: Value | undefined, stored: Value | undefined, edited: Value, settle: Settle) {
  return merged(latest, stored, edited, [], settle) as Value;
}

function merged(latest: unknown, stored: unknown, edited: unknown, place: Place, settle: Settle): unknown {
  if (isSame(edited, stored)) return latest;
  // The latter, too, is nobody else's change: what was saved here before may have come back without an answer.
  if (isSame(latest, stored) || isSame(latest, edited)) return edited;
  if (isMap(latest) && isMap(edited) && (isMap(stored) || stored === undefined)) {
    const own = edited.map((value, name) =>
      merged(latest.get(name), stored?.get(name), value, [...place, String(name)], settle),
    );
    return latest.merge(own);
  }
  if (isList(latest) && isList(stored) && isList(edited) && [latest, stored].every(areKnownAgain)) {
    return mergedItems(latest, stored, edited, place, settle);
  }
  return settle({ place, theirs: latest, own: edited });
}

/** What is left empty is a text without a letter in one record, null or missing in the other. */
export function isSame(one: unknown, other: unknown): boolean {
  const held = (value: unknown): unknown => (value === "" ? undefined : (value ?? undefined));
  return is(held(one), held(other));
}

function mergedItems(latest: Items, stored: Items, edited: Items, place: Place, settle: Settle): Items {
  const added = latest.filterNot((item) => isIn(stored, item));
  // New items get their ids when they are saved. Of a save without an answer they may be there already.
  const own = edited.filterNot((item) => keyOf(item) === undefined && added.some((one) => holdsAllOf(one, item)));
  const first = leading(latest, stored, own, place, settle);
  return first
    .concat((first === latest ? own : latest).filterNot((item) => isIn(first, item)))
    .map((item) => {
      if (keyOf(item) === undefined) return item;
      const [theirs, former, mine] = [latest, stored, own].map((items) => sameIn(items, item));
      return merged(theirs, former, mine, [...place, nameOf(item)], settle);
    })
    .filter((item) => item !== undefined);
}

/** The list whose order counts. */
function leading(latest: Items, stored: Items, edited: Items, place: Place, settle: Settle): Items {
  if (isSameOrder(latest, stored) || isSameOrder(latest, edited)) return edited;
  if (isSameOrder(edited, stored)) return latest;
  return settle({ place: [...place, "order"], theirs: latest, own: edited }) as Items;
}

/** Of what is in both. */
function isSameOrder(one: Items, other: Items): boolean {
  const keysOf = (items: Items, others: Items) => items.filter((item) => isIn(others, item)).map(keyOf);
  return is(keysOf(one, other), keysOf(other, one));
}

const holdsAllOf = (one: unknown, item: unknown): boolean =>
  isMap(one) && isMap(item) && item.every((value, name) => isSame(value, one.get(name)));

const areKnownAgain = (items: Items): boolean => items.every((item) => keyOf(item) !== undefined);

function sameIn(items: Items, item: unknown): unknown {
  const key = keyOf(item);
  return key === undefined ? undefined : items.find((one) => keyOf(one) === key);
}

const isIn = (items: Items, item: unknown): boolean => sameIn(items, item) !== undefined;

const nameOf = (item: unknown): string => String((isMap(item) && item.get("name")) || keyOf(item));
