/**
 * For a list that may hold the same twice, and that is taken from. What had the focus is gone with its key: of two that
 * are alike the other one gets a new key as well, and doesn't take the focus over.
 */
export function keysOf(names: Iterable<string | number>): string[] {
  const all = [...names];
  return all.map((name, index) => {
    const alike = all.flatMap((other, place) => (other === name ? place : []));
    return `${name} ${alike.indexOf(index)}/${alike.length}`;
  });
}
