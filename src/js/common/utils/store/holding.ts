/** A persistent map that holds these fields, whatever else it holds. */
export type Holding<Fields> = { get<Key extends keyof Fields>(key: Key): Fields[Key] };
