import type { Map as ImmutableMap, MapOf } from "immutable";
import type { Holding } from "../utils/store/holding";

/**
 * What came of the latest request for a list or figure. While it waits, rows of a former request may still be shown;
 * that there are none is known only when it is "loaded".
 */
export type Load = "waiting" | "loaded" | "failed";

/** `asked`: what the request was made from, as a text. */
export type LoadNews = { name: string; asked: string; load: Load };

export type Loads = ImmutableMap<string, MapOf<Omit<LoadNews, "name">>>;

/** For screens: how far a list or figure is, by the name that its loader has. */
export function loadOf(store: Holding<{ ui: Holding<{ loads: Loads }> }>, name: string): Load {
  return store.get("ui").get("loads").get(name)?.get("load") ?? "waiting";
}

/** What its latest request was made from: the same text is the same question. */
export const questionOf = (store: Holding<{ ui: Holding<{ loads: Loads }> }>, name: string): string | undefined =>
  store.get("ui").get("loads").get(name)?.get("asked");
