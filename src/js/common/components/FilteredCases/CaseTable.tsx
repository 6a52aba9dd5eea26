import type { ReactElement, ReactNode } from "react";
import type { Id } from "../../records/UserRecord";
import type { Holding } from "../../utils/holding";
import classes from "./CaseTable.module.css";

export type Column<Row> = {
  /** The one without a title holds the row's buttons. */
  title: string;
  cell: (row: Row) => ReactNode;
};

type CaseTableProps<Row> = { columns: readonly Column<Row>[]; rows: readonly Row[] };

/** A table for wide screens. On others each row is a card, and each cell says what it is. */
export function CaseTable<Row extends Holding<{ id: Id }>>({ columns, rows }: CaseTableProps<Row>): ReactElement {
  return (
    <table className={classes.table}>
      <thead>
        <tr>
          {columns.map(({ title }) => (
            <th key={title}>{title}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map((row) => (
          <tr key={row.get("id")}>
            {columns.map(({ title, cell }) => (
              <td key={title} className={title ? undefined : classes.action} data-title={title}>
                {cell(row)}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
