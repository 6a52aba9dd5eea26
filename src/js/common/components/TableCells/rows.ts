/*
 * Names the row types that the cells share and reads fields from rows of mixed kinds.
 */
import type { CaseListEntry } from "../../records/cases/CaseRecord";
import type { Holding } from "../../utils/store/holding";
import type { Persistent } from "../../utils/store/persistent";
import type { RowProps } from "../lists/PagedTable/column";

export type CaseRow = Persistent<CaseListEntry>;
export type CaseRowProps = RowProps<CaseRow>;

/** A case, a letter, a video consultation: whatever a table lists. */
export type AnyRow = { get(key: never): unknown };

/**
 * `AnyRow` takes no usable key, so reading needs this cast. `Value` is the caller's claim and
 * isn't checked at run time.
 */
export function fieldOf<Value = unknown>(raw: AnyRow, name: string): Value | undefined {
  return (raw as Holding<Record<string, Value | undefined>>).get(name);
}
