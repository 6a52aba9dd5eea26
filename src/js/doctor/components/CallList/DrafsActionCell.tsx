/*
 * Draws the delete button for a row of the drafts list. A click builds a title from the case's id
 * and patient name, waits for the answer to a confirmation question, and hands the id to the
 * list's callback after a yes. The callback and dispatch come through the column's metadata, and
 * the cell keeps no state of its own.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import type { CellProps } from "../../../common/components/lists/PagedTable/column";
import { ActionButtonGroup } from "../../../common/components/TableCells/ActionButtonGroup";
import { Glyph, RowControl } from "../../../common/components/TableCells/blocks";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";

type DraftEntries = { onDeleteConsultation?: (id: Id) => void; dispatch: Dispatch };

export function DrafsActionCell({
  rowData: { raw },
  metadata: { onDeleteConsultation, dispatch },
}: CellProps<CaseRow, DraftEntries>): ReactElement {
  async function askToDelete(): Promise<void> {
    // Another patient's call may take the screen behind the question.
    const title = [`Case ${raw.get("id")}`, raw.get("patientName")].filter(Boolean).join(": ");
    const message = "Are you sure you want to delete this case?";
    // Only the id is passed on, not the row. Without a callback the question is still asked, but a
    // yes then changes nothing.
    if (await confirmed({ dispatch }, { title, message })) onDeleteConsultation?.(raw.get("id"));
  }
  return (
    <RowControl>
      <ActionButtonGroup>
        <Button size="small" type="text" title="Delete" icon={<Glyph name="fa-trash" />} onClick={askToDelete} />
      </ActionButtonGroup>
    </RowControl>
  );
}
