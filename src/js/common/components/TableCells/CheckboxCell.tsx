/*
 * Draws the checkbox that shares a row's case and reports each change with the case and its new
 * state. The tick follows the record, so it holds only once the owner has updated `shared`.
 */
import type { ReactElement } from "react";
import { Checkbox } from "../controls/Checkbox";
import type { CellProps } from "../lists/PagedTable/column";
import { RowControl } from "./blocks";
import type { CaseRow } from "./rows";

type SelectEntries = { onSelect?: (call: CaseRow, selected: boolean) => void };

/** Ticked while the case is shared with the one being built. */
export function CheckboxCell({ rowData: { raw }, metadata }: CellProps<CaseRow, SelectEntries>): ReactElement {
  return (
    <RowControl>
      <Checkbox
        aria-label={`Share case ${raw.get("id")}`}
        checked={raw.get("shared") ?? false}
        onChange={(event) => metadata.onSelect?.(raw, event.target.checked)}
      />
    </RowControl>
  );
}
