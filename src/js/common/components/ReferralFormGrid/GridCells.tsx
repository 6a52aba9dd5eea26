/*
 * Builds the visible grid of the form's designer as a flat list of cells, row by row. Each cell
 * names its own grid area, so it lies in the same tracks as the fields.
 */
import type { ReactElement } from "react";
import { styled } from "../../utils/screen/styled";
import classes from "./ReferralFormGrid.module.css";

const GridCell = styled("div", classes.cell);
const ListSnLabel = styled("div", classes.rowNumber);

type GridCellsProps = { rows: string[]; columns: string[]; numbered: boolean };

/** The cells behind the fields of a form that is being designed. */
export function GridCells({ rows, columns, numbered }: GridCellsProps): ReactElement[] {
  const cells: ReactElement[] = [];
  for (let row = 1; row <= rows.length; row++) {
    const size = rows[row - 1] ?? "";
    // A row sized in shares could collapse while empty, so "1fr" gets 50 pixels; "120px" is used
    // as it is.
    const minHeight = size.endsWith("fr") ? 50 : size;
    for (let column = 1; column <= columns.length; column++) {
      const gridArea = `${row} / ${column}`;
      cells.push(<GridCell key={gridArea} style={{ gridArea, minHeight }} />);
    }
    if (!numbered) continue;
    // With two columns the number goes into column 3, the extra track that `templateOf` adds for
    // numbered grids.
    cells.push(
      <ListSnLabel key={row} style={{ gridArea: `${row} / ${columns.length + 1}` }}>
        {row}
      </ListSnLabel>,
    );
  }
  return cells;
}
