/** A panel's title tells how many there are, once the server has. */
export const withCount = (title: string, count: number | null): string =>
  count === null ? title : `${title} (${count})`;
