import type { PageChange } from "../../records/ListPage";
import type { Holding } from "./holding";

/** The page to be asked for: the one that is shown, but for these changes. */
export function pageOf(shown: Holding<Required<PageChange>>, change: PageChange): Required<PageChange> {
  return { offset: shown.get("offset"), max: shown.get("max"), filter: shown.get("filter"), ...change };
}
