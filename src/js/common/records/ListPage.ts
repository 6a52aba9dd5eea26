/** One page of a list that is kept on the server. */
export type ListPage<Item> = { items: Item[]; count: number; max: number; offset: number; filter: string | null };
