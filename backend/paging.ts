/** Cuts out the page that a request asks for with `offset` and `max`; without `max` it has the list's usual size. */
export function pageIn(query: unknown, usualSize?: number): <Item>(items: readonly Item[]) => Item[] {
  const { offset, max } = askedIn(query, usualSize);
  return (items) => items.slice(offset, offset + max);
}

/** That page as most lists answer with it. */
export function describePage<Item, Shown>(query: unknown, items: readonly Item[], describe: (item: Item) => Shown) {
  return { items: pageIn(query)(items).map(describe), count: items.length, ...askedIn(query) };
}

function askedIn(query: unknown, usualSize = 10): { offset: number; max: number } {
  const { offset, max } = (query ?? {}) as Record<string, unknown>;
  return { offset: Number(offset) || 0, max: Number(max) || usualSize };
}
