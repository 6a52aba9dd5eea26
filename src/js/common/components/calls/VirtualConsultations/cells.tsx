/*
 * Draws the two cells of the consultations table that are particular to it. Both read the
 * immutable record of the row, and the button passes that whole record to the callback in the
 * column's metadata.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CellProps, RowProps } from "../../lists/PagedTable/column";
import { ActionButtonGroup } from "../../TableCells/ActionButtonGroup";
import { Glyph, NoValue, RowControl } from "../../TableCells/blocks";
import type { ConsultationRow } from ".";
import classes from "./VirtualConsultations.module.css";

/** The first note, and how many there are. */
export function NotesCell({ rowData: { raw } }: RowProps<ConsultationRow>): ReactElement {
  const notes = raw.get("notes");
  // A missing list and an empty one look the same. The number appears from two notes on, so a
  // single note stands alone.
  if (!notes?.size) return <NoValue />;
  return (
    <div className={classes.notes}>
      <span className={classes.link}>{notes.first()?.get("notes")}</span>
      {notes.size > 1 && ` [${notes.size}]`}
    </div>
  );
}

export function ActionsCell({
  rowData: { raw },
  metadata,
}: CellProps<ConsultationRow, { onAddNotes: (consultation: ConsultationRow) => void }>): ReactElement {
  // Adding a note must not open the consultation, as a click elsewhere in the row does.
  return (
    <RowControl>
      <ActionButtonGroup>
        <Button
          size="small"
          type="text"
          title="Add notes"
          icon={<Glyph name="description" />}
          onClick={() => metadata.onAddNotes(raw)}
        />
      </ActionButtonGroup>
    </RowControl>
  );
}
