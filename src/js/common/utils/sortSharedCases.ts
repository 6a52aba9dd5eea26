import type { List } from "immutable";
import type { CaseListEntry } from "../records/cases/CaseRecord";
import { type Persistent, persist } from "./store/persistent";

/** Those that go with the case come first; otherwise the order stays. */
export function sortSharedCases(cases: CaseListEntry[]): List<Persistent<CaseListEntry>> {
  return persist(cases).sortBy((one) => one.get("shared") !== true);
}
