import { is, isList, isMap } from "immutable";
import { keyOf } from "./keyOf";

/**
 * The new value, made of the former one's parts wherever they are equal. A server answers whole lists again and again;
 * screens that take one entry each are then redrawn only for those that have changed.
 */
export function keepUnchanged<Value>(former: unknown, value: Value): Value {
  if (is(former, value)) return former as Value;
  if (isList(former) && isList(value)) {
    const known = new Map(former.map((item) => [keyOf(item), item]));
    return value.map((item) => keepUnchanged(known.get(keyOf(item)), item)) as Value;
  }
  if (isMap(former) && isMap(value)) {
    return value.map((item, key) => keepUnchanged(former.get(key), item)) as Value;
  }
  return value;
}
