type Named = { name: string };

/** In the order in which people look for names: capitals stand beside small letters. */
export const byName = (one: Named, other: Named): number => one.name.localeCompare(other.name);
