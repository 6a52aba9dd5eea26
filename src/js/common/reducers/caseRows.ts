import type { List } from "immutable";
import type { CaseListEntry } from "../records/cases/CaseRecord";
import type { Id } from "../records/people/UserRecord";
import type { Persistent } from "../utils/store/persistent";

/** An id is a number in one answer and a text in another. */
export const isSameId = (one: Id | null | undefined, other: Id | null | undefined): boolean =>
  String(one) === String(other);

/** No report is ever taken back, so their number tells. */
export const hasNewReport = (latest: Persistent<CaseListEntry>, shown: Persistent<CaseListEntry>): boolean =>
  (latest.get("responses")?.size ?? 0) > (shown.get("responses")?.size ?? 0);

/** The rows, with the report of this case marked as read; cases without a report have no such mark. */
export function markReport(rows: List<Persistent<CaseListEntry>>, id: Id): List<Persistent<CaseListEntry>> {
  return rows.map((row) =>
    isSameId(row.get("id"), id) && row.get("summary") ? row.setIn(["summary", "readByRequester"], true) : row,
  );
}
