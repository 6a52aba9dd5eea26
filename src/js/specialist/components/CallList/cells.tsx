/*
 * These cells draw the narrow icon and action columns at the edges of the case table. Each reads
 * the raw case record from its row and renders from that alone, except the addendum cell, which
 * also needs the user and a callback handed over as column metadata. A cell with nothing to tell
 * returns null.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CellProps } from "../../../common/components/lists/PagedTable/column";
import { ActionButtonGroup } from "../../../common/components/TableCells/ActionButtonGroup";
import { Glyph, RowControl } from "../../../common/components/TableCells/blocks";
import type { CaseRow, CaseRowProps } from "../../../common/components/TableCells/rows";
import type { SignedInUser } from "../../../common/utils/session/currentOrganisation";
import { getIsAddAddendum } from "../../utils/getIsAddAddendum";
import classes from "./cells.module.css";

/** Hours that a case has waited for its report, by the reminder that was sent. */
const HOURS = new Map([
  ["notice", 24],
  ["warning", 48],
  ["expired", 72],
]);

export function TimeCell({ rowData: { raw } }: CaseRowProps): ReactElement | null {
  // The lookup ignores case, so "WARNING" finds 48 and shows ">48hr"; a missing reminder becomes
  // "", which has no entry and leaves the cell empty.
  const hours = HOURS.get(raw.get("reminder")?.toLowerCase() ?? "");
  if (!hours) return null;
  return (
    <span className="late12">
      <span className={classes.notifyIcon}>
        &gt;{hours}
        <small>hr</small>
      </span>
    </span>
  );
}

export function OutStandingActionCell({ rowData: { raw } }: CaseRowProps): ReactElement | null {
  return raw.get("draftSummary") ? (
    <span title="Draft saved">
      <Glyph name="fa-floppy-o" label="Draft saved" />
    </span>
  ) : null;
}

/**
 * Must match the metadata object that the column definition passes along with this cell.
 */
type AddendumEntries = { user: SignedInUser; onAddAddendum: (call: CaseRow) => void };

export function CompletedActionCell({
  rowData: { raw },
  metadata: { user, onAddAddendum },
}: CellProps<CaseRow, AddendumEntries>): ReactElement {
  // The button stays visible but disabled when this user may not add an addendum to the case.
  return (
    <RowControl>
      <ActionButtonGroup>
        <Button
          size="small"
          type="text"
          title="Add addendum"
          icon={<Glyph name="fa-pencil" />}
          disabled={!getIsAddAddendum(raw, user)}
          onClick={() => onAddAddendum(raw)}
        >
          Edit
        </Button>
      </ActionButtonGroup>
    </RowControl>
  );
}
