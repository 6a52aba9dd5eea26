/** One page of a list that is kept on the server. */
export type ListPage<Item> = { items: Item[]; count: number; max: number; offset: number; filter: string | null };

/** What of the page is asked for anew; the rest stays as it is shown. */
export type PageChange = Partial<Omit<ListPage<never>, "items" | "count">>;
