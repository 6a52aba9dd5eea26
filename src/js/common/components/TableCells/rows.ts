import type { CaseListEntry } from "../../records/CaseRecord";
import type { Holding } from "../../utils/holding";
import type { Persistent } from "../../utils/persistent";
import type { RowProps } from "../PagedTable/column";

export type CaseRow = Persistent<CaseListEntry>;
export type CaseRowProps = RowProps<CaseRow>;

/** A case, a letter, a video consultation: whatever a table lists. */
export type AnyRow = { get(key: never): unknown };

export function fieldOf<Value = unknown>(raw: AnyRow, name: string): Value | undefined {
  return (raw as Holding<Record<string, Value | undefined>>).get(name);
}
