import { isMap } from "immutable";

/** A record as the server sends it or as the store holds it, whatever else it has. */
export type Held<T> = T extends readonly (infer Item)[]
  ? Iterable<Held<Item>>
  : T extends object
    ? T | { toJSON(): HeldFields<T> }
    : T;

type HeldFields<T> = { [Key in keyof T]: Held<T[Key]> };

/** The record's own fields, however it is held; their values stay as they are. */
export function fieldsOf<T extends object>(record: Held<T>): HeldFields<T> {
  return (isMap(record) ? record.toJSON() : record) as HeldFields<T>;
}
