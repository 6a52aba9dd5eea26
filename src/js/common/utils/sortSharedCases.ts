import type { List } from "immutable";
import type { CaseListEntry } from "../records/CaseRecord";
import { type Persistent, persist } from "./persistent";

/** Those that go with the case come first; otherwise the order stays. */
export function sortSharedCases(cases: CaseListEntry[]): List<Persistent<CaseListEntry>> {
  return persist(cases).sortBy((one) => one.get("shared") !== true);
}
