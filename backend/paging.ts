import { texts } from "./fields";

const USUAL_SIZE = 10;

/** Cuts out the page that a request asks for with `offset` and `max`. */
export function pageIn(query: unknown): <Item>(items: readonly Item[]) => Item[] {
  const { offset, max } = askedIn(query);
  return (items) => items.slice(offset, offset + max);
}

/** That page as most lists answer with it. */
export function describePage<Item, Shown>(query: unknown, items: readonly Item[], describe: (item: Item) => Shown) {
  return { items: pageIn(query)(items).map(describe), count: items.length, ...askedIn(query) };
}

function askedIn(query: unknown): { offset: number; max: number } {
  const { offset, max } = texts(query, "offset", "max");
  return { offset: Number(offset) || 0, max: Number(max) || USUAL_SIZE };
}
