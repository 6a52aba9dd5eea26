import { is, isList, isMap, List, type MapOf, OrderedMap } from "immutable";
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
  if (isList(edited)) {
    const [theirs, former] = [latest ?? List(), stored ?? List()];
    if (isList(theirs) && isList(former)) {
      if ([theirs, former].every(areKnownAgain)) return mergedItems(theirs, former, edited, place, settle);
      if ([theirs, former, edited].every(areHours)) return mergedHours(theirs, former, edited, place, settle);
    }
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

/** Those of a weekday belong together. Weekdays with the same hours are asked about at once. */
function mergedHours(latest: Items, stored: Items, edited: Items, place: Place, settle: Settle): Items {
  const days = OrderedMap(edited.concat(latest).map((slot) => [weekdayOf(slot), dayOf(slot)]));
  return days
    .entrySeq()
    .groupBy(([weekday]) => List([latest, stored, edited].map((slots) => hoursOn(slots, weekday))))
    .entrySeq()
    .toList()
    .flatMap(([[theirs, former, own], same]) => {
      const names = same.map(([, day]) => day).toList();
      const hours = merged(theirs, former, own, [...place, names.join(", ")], settle) as List<Slot>;
      return names.flatMap((day) => hours.map((slot) => slot.set("day", day)));
    });
}

/** The list whose order counts. */
function leading(latest: Items, stored: Items, edited: Items, place: Place, settle: Settle): Items {
  if (isSameOrder(latest, stored) || isSameOrder(latest, edited)) return edited;
  if (isSameOrder(edited, stored)) return latest;
  return settle({ place: [...place, "order"], theirs: latest, own: edited }) as Items;
}

/** Of what is in both. */
export function isSameOrder(one: Items, other: Items): boolean {
  const keysOf = (items: Items, others: Items) => items.filter((item) => isIn(others, item)).map(keyOf);
  return is(keysOf(one, other), keysOf(other, one));
}

/** Apart from the id. */
const holdsAllOf = (one: unknown, item: unknown): boolean =>
  isMap(one) && isMap(item) && item.every((value, name) => name === "id" || isSame(value, one.get(name)));

type Slot = MapOf<{ day?: string }>;

const areHours = (items: Items): boolean => items.every((item) => isMap(item) && typeof item.get("day") === "string");

const dayOf = (slot: unknown): string => (slot as Slot).get("day") ?? "";

/** "Tues" and "Tue" are the same. */
const weekdayOf = (slot: unknown): string => dayOf(slot).slice(0, 3);

const hoursOn = (slots: Items, weekday: string): Items =>
  slots.filter((slot) => weekdayOf(slot) === weekday).map((slot) => (slot as Slot).delete("day"));

const areKnownAgain = (items: Items): boolean => items.every((item) => keyOf(item) !== undefined);

function sameIn(items: Items, item: unknown): unknown {
  const key = keyOf(item);
  return key === undefined ? undefined : items.find((one) => keyOf(one) === key);
}

const isIn = (items: Items, item: unknown): boolean => sameIn(items, item) !== undefined;

/** By its own name, or by that of whom it is about. */
function nameOf(item: unknown): string {
  if (!isMap(item)) return String(item);
  const whom = [item, item.get("user"), item.get("role")].filter(isMap);
  const names = whom.map((one) => one.get("name") ?? one.get("fullName")).filter(Boolean);
  return names.join(", ") || String(keyOf(item));
}
