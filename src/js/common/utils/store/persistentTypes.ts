import type { List, MapOf } from "immutable";

/*
 * What the package's own types lack to be quick: without it, checking the client takes five times as long and 5 GB.
 * Nothing becomes laxer by it; a key path that is refused here is judged by the package's own `getIn`.
 */
declare module "immutable" {
  interface MapOf<R extends { [Key in PropertyKey]: unknown }> {
    getIn<Path extends readonly PropertyKey[]>(
      path: readonly [...Path] & Followed<MapOf<R>, Path>,
    ): number extends Path["length"] ? unknown : ValueAt<MapOf<R>, Path>;
  }

  // The marks that the collections carry at run time: by them, a list and a map differ before any method is compared.
  interface Map<K, V> {
    readonly "@@__IMMUTABLE_MAP__@@": true;
  }
  interface OrderedMap<K, V> {
    readonly "@@__IMMUTABLE_ORDERED__@@": true;
  }
  interface List<T> {
    readonly "@@__IMMUTABLE_LIST__@@": true;
  }
  interface Record<TProps extends object> {
    readonly "@@__IMMUTABLE_RECORD__@@": true;
  }
  namespace Collection {
    interface Keyed<K, V> {
      readonly "@@__IMMUTABLE_KEYED__@@": true;
    }
    interface Indexed<T> {
      readonly "@@__IMMUTABLE_INDEXED__@@": true;
    }
  }
}

declare const NOT_FOLLOWED: unique symbol;
type NotFollowed = typeof NOT_FOLLOWED;

/** Follows a path through `MapOf`s and lists, past values that may be missing. */
type ValueAt<T, Path> = Path extends readonly [infer Key, ...infer Rest]
  ? [T] extends [null | undefined]
    ? NotFollowed
    : T extends null | undefined
      ? undefined
      : T extends MapOf<infer Known>
        ? Key extends keyof Known
          ? ValueAt<Known[Key], Rest>
          : NotFollowed
        : T extends List<infer Item>
          ? Key extends number
            ? ValueAt<Item, Rest> | undefined
            : NotFollowed
          : NotFollowed
  : T;

/** `unknown` takes any path: an intersection with it changes nothing. */
type Followed<T, Path extends readonly unknown[]> = number extends Path["length"]
  ? { readonly followed: false }
  : [Extract<ValueAt<T, Path>, NotFollowed>] extends [never]
    ? unknown
    : { readonly followed: false };
