/** So many of the items at most, the first among them, at equal distances. */
export function spreadEvenly<Item>(items: readonly Item[], most: number): Item[] {
  const distance = (items.length - 1) / (most - 1);
  // Among few, one that is rounded would show.
  const step = distance < 4 ? Math.max(1, Math.ceil(distance)) : distance;
  return items.filter((_, index) => Math.round(Math.round(index / step) * step) === index);
}
