import { texts } from "./fields";

const USUAL_SIZE = 10;

/** Cuts out the page that a request asks for with `offset` and `max`. */
export function pageIn(query: unknown): <Item>(items: readonly Item[]) => Item[] {
  const { offset, max } = texts(query, "offset", "max");
  const first = Number(offset) || 0;
  return (items) => items.slice(first, first + (Number(max) || USUAL_SIZE));
}
