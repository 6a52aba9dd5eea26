import { isMap } from "immutable";

/** What tells the items of a list apart that have no id of their own: their days, or whom they are about. */
const DAYS = ["date", "startDate", "endDate"];
const WHOM = ["user", "role"];

/** By which an item of a list is known again; nothing for what can't be told apart. */
export function keyOf(item: unknown): unknown {
  if (!isMap(item)) return item;
  const id = item.get("id");
  // What is new has none yet, or an empty one.
  if (id !== undefined && id !== null && id !== "") return id;
  const idOf = (name: string): unknown => {
    const named = item.get(name);
    return isMap(named) ? named.get("id") : undefined;
  };
  const parts = [...DAYS.map((name) => item.get(name)), ...WHOM.map(idOf)];
  return parts.some((part) => part !== undefined) ? parts.join() : undefined;
}
