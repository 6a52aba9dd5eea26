import type { List } from "immutable";
import type { CaseListEntry, CaseRecord } from "../records/CaseRecord";
import type { Id } from "../records/UserRecord";
import type { Persistent } from "../utils/persistent";

/** An id is a number in one answer and a text in another. */
export const isSameId = (one: Id | null | undefined, other: Id | null | undefined): boolean =>
  String(one) === String(other);

/** The rows, with the report of this case marked as read or not; cases without a report have no such mark. */
export function markReport(
  rows: List<Persistent<CaseListEntry>>,
  report: Persistent<CaseRecord>,
): List<Persistent<CaseListEntry>> {
  return rows.map((row) =>
    isSameId(row.get("id"), report.get("id")) && row.get("summary")
      ? row.setIn(["summary", "readByRequester"], report.get("readByRequester"))
      : row,
  );
}
