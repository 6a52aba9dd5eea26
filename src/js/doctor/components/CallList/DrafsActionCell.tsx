import { Button } from "antd";
import type { ReactElement } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import type { CellProps } from "../../../common/components/lists/PagedTable/column";
import { ActionButtonGroup } from "../../../common/components/TableCells/ActionButtonGroup";
import { Glyph, RowControl } from "../../../common/components/TableCells/blocks";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";

const { ShowConfirmation } = UIActions.Actions;

type DraftEntries = { onDeleteConsultation?: (id: Id) => void; dispatch: Dispatch };

export function DrafsActionCell({
  rowData: { raw },
  metadata: { onDeleteConsultation, dispatch },
}: CellProps<CaseRow, DraftEntries>): ReactElement {
  const askToDelete = (): void => {
    dispatch(
      ShowConfirmation({
        // Another patient's call may take the screen behind the question.
        title: [`Case ${raw.get("id")}`, raw.get("patientName")].filter(Boolean).join(": "),
        message: "Are you sure you want to delete this case?",
        callback: (confirmed) => confirmed && onDeleteConsultation?.(raw.get("id")),
      }),
    );
  };
  return (
    <RowControl>
      <ActionButtonGroup>
        <Button size="small" type="text" title="Delete" icon={<Glyph name="fa-trash" />} onClick={askToDelete} />
      </ActionButtonGroup>
    </RowControl>
  );
}
