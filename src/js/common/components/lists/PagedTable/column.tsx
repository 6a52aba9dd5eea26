import type { ComponentType, ReactElement } from "react";

/** What every cell is given: its row, whose `raw` is the record that the row shows, and what its column says of it. */
export type CellProps<Row, Entries = unknown> = RowProps<Row> & { metadata: { columnName: string } & Entries };
export type RowProps<Row> = { rowData: { raw: Row } };

export type Column<Row> = {
  columnName: string;
  displayName: string;
  cssClassName: string;
  drawCell: (raw: Row) => ReactElement;
};

/** Describes a column once: its name, its heading, its place in the style sheet, its cell and what the cell works with. */
export function column<Row, Entries>(
  columnName: string,
  displayName: string,
  cssClassName: string,
  CustomComponent: ComponentType<CellProps<Row, Entries>>,
  entries: NoInfer<Entries>,
): Column<Row> {
  const metadata = { columnName, ...entries };
  return {
    columnName,
    displayName,
    cssClassName,
    drawCell: (raw) => <CustomComponent rowData={{ raw }} metadata={metadata} />,
  };
}
