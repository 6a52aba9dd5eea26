export const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);

/** Without any numbers there is none. */
export const average = (numbers: number[]): number | null =>
  numbers.length > 0 ? sum(numbers) / numbers.length : null;

/** How many items each key has, the keys in the order of their first ones. */
export function tally<Key>(keys: Key[]): Map<Key, number> {
  const counts = new Map<Key, number>();
  for (const key of keys) counts.set(key, (counts.get(key) ?? 0) + 1);
  return counts;
}

export function grouped<Item, Key>(items: Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}
