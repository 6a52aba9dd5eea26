import type { Id } from "../records/people/UserRecord";
import type { Holding } from "../utils/store/holding";
import { type Fields, persist } from "../utils/store/persistent";
import { isSameId } from "./caseRows";

/** The selected record as a newer list has it; as it was, where the list doesn't hold it. */
export function freshest<Row extends Holding<{ id: Id }>>(selected: Row | null, rows: Iterable<Row>): Row | null {
  return [...rows].find((row) => isSameId(row.get("id"), selected?.get("id"))) ?? selected;
}

/** For what is set here and not saved yet. */
export function withChanges<Row extends { merge(...fields: Fields[]): unknown }>(selected: Row, fields: Fields): Row {
  return selected.merge(persist(fields).toObject(), { changed: true }) as Row;
}
