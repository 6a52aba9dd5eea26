import { fromJS, Map as ImmutableMap, type List, type MapOf } from "immutable";
import type {} from "./persistentTypes";

/** What a `MapOf` can hold. Records and states are `type`s: an `interface` has no index signature. */
export type Fields = { [Key in PropertyKey]: unknown };

type AnyFunction = (...args: never[]) => unknown;

/** A server record as the store holds it: nested persistent maps and lists. */
export type Persistent<T> = T extends AnyFunction
  ? T
  : T extends readonly (infer Item)[]
    ? List<Persistent<Item>>
    : T extends object
      ? string extends keyof T
        ? ImmutableMap<string, Persistent<T[keyof T]>>
        : MapOf<{ [Key in keyof T]: Persistent<T[Key]> }>
      : T;

/** For what the server answers. Functions, files and elements go into the store as they are, through `mapOf`. */
export function persist<T>(record: T): Persistent<T> {
  return fromJS(record) as Persistent<T>;
}

/** A persistent map of these fields; the values stay as they are. */
export function mapOf<R extends Fields>(fields: R): MapOf<R> {
  return ImmutableMap(fields) as unknown as MapOf<R>;
}

/** `merge` that keeps the map's type: the given fields replace the former ones, whole. */
export function patch<R extends Fields>(state: MapOf<R>, fields: Partial<NoInfer<R>>): MapOf<R> {
  return state.merge(fields) as MapOf<R>;
}

/** The record that a persistent one was made of; `plain<CaseRecord>(call)` refuses every other one. */
export function plain<T>(persistent: Persistent<NoInfer<T>>): T;
export function plain<T>(persistent: Persistent<NoInfer<T>> | null | undefined): T | undefined;
export function plain(persistent: { toJS(): unknown } | null | undefined): unknown {
  return persistent?.toJS();
}
