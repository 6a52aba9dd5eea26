type Named = { name: string };

/** Sorts in plain character order: capitals come before small letters. */
export const byName = (one: Named, other: Named): number =>
  Number(one.name > other.name) - Number(one.name < other.name);
