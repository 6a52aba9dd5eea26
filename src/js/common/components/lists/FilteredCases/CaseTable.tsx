import type { ReactElement, ReactNode } from "react";
import type { Id } from "../../../records/people/UserRecord";
import { useAimedClicks } from "../../../utils/screen/useAimedClicks";
import type { Holding } from "../../../utils/store/holding";
import { RowCell, rowHeadingOf } from "../RowCell";
import classes from "./CaseTable.module.css";

export type Column<Row> = {
  /** The one without a title holds the row's buttons. */
  title: string;
  /** Stands over the column in place of its title. */
  heading?: ReactNode;
  cell: (row: Row) => ReactNode;
};

export type CaseTableProps<Row> = {
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  /** For rows that do the same wherever they are pressed; one of their cells has a link for the keyboard. */
  onRowClick?: (row: Row) => void;
};

/** A table for wide screens. On others each row is a card, and each cell says what it is. */
export function CaseTable<Row extends Holding<{ id: Id }>>({
  columns,
  rows,
  onRowClick,
}: CaseTableProps<Row>): ReactElement {
  const aimedClicks = useAimedClicks();
  const rowHeading = rowHeadingOf(columns.map(({ title }) => title));
  return (
    <table {...aimedClicks} className={classes.table}>
      <thead>
        <tr>
          {columns.map(({ title, heading = title }) => (
            <th key={title}>{heading}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map((row) => (
          <tr key={row.get("id")} className={onRowClick && classes.clickable} onClick={() => onRowClick?.(row)}>
            {columns.map(({ title, cell }) => (
              <RowCell
                key={title}
                headsRow={title === rowHeading}
                className={title ? undefined : classes.action}
                data-title={title}
              >
                {cell(row)}
              </RowCell>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
