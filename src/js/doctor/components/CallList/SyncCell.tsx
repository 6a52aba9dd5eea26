/*
 * Offers an approve button on cases that were started from a GP system and whose report has
 * neither been approved nor given a sync status. One callback serves both systems, and a flag
 * tells it which one is meant.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CellProps } from "../../../common/components/lists/PagedTable/column";
import { ActionButtonGroup } from "../../../common/components/TableCells/ActionButtonGroup";
import { Glyph, RowControl } from "../../../common/components/TableCells/blocks";
import type { CaseRow } from "../../../common/components/TableCells/rows";

type SyncEntries = { onApprove?: (call: CaseRow, isEmis: boolean) => void };

/** Lets a report into the GP system that its case was started from. */
export function SyncCell({
  rowData: { raw },
  metadata: { onApprove },
}: CellProps<CaseRow, SyncEntries>): ReactElement | null {
  // Being started from EMIS is not enough: an approval or any sync status turns this off.
  const isEmis = Boolean(raw.get("emisInitiatedCase") && !raw.get("emisReportApproved") && !raw.get("emisSyncStatus"));
  const isSystemOne =
    raw.get("systemOneInitiatedCase") && !raw.get("systemOneReportApproved") && !raw.get("systemOneSyncStatus");
  // When both tests hold, EMIS wins, in the button's title as well as in the flag passed on.
  if (!isEmis && !isSystemOne) return null;
  return (
    <RowControl>
      <ActionButtonGroup>
        <Button
          size="small"
          type="text"
          title={`Approve report and save in ${isEmis ? "EMIS" : "SystemOne"}`}
          icon={<Glyph name="check_box" />}
          onClick={() => onApprove?.(raw, isEmis)}
        />
      </ActionButtonGroup>
    </RowControl>
  );
}
