import { is, isList, isMap, type List } from "immutable";
import { keyOf } from "../../common/utils/store/keepUnchanged";

type Items = List<unknown>;

/** The latest value, as others have left it, with whatever was edited of the `stored` one. */
export function withEdits<Value>(latest: Value | undefined, stored: Value | undefined, edited: Value): Value {
  if (is(edited, stored)) return latest as Value;
  if (isMap(latest) && isMap(stored) && isMap(edited)) {
    return latest.merge(edited.map((value, key) => withEdits(latest.get(key), stored.get(key), value))) as Value;
  }
  if (isList(latest) && isList(stored) && isList(edited) && [latest, stored].every(areKnownAgain)) {
    return itemsWithEdits(latest, stored, edited) as Value;
  }
  return edited;
}

/** Whatever others have added comes last; what they have removed has gone, unless it was edited. */
function itemsWithEdits(latest: Items, stored: Items, edited: Items): Items {
  const own = edited.map((item) => withEdits(sameIn(latest, item), sameIn(stored, item), item));
  const others = latest.filterNot((item) => [stored, edited].some((items) => sameIn(items, item) !== undefined));
  return own.filter((item) => item !== undefined).concat(others);
}

const areKnownAgain = (items: Items): boolean => items.every((item) => keyOf(item) !== undefined);

const sameIn = (items: Items, item: unknown): unknown => items.find((one) => keyOf(one) === keyOf(item));
