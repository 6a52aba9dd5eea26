import type { ReactElement, TdHTMLAttributes } from "react";

/** The titles of what tells one row from the others, a name before a number. */
const HEADINGS = ["Patient", "Name", "CaseId", "Case ID", "ID"];

/** Of a table's columns, the one whose cells head their rows. */
export const rowHeadingOf = (titles: string[]): string | undefined =>
  HEADINGS.find((heading) => titles.includes(heading));

type RowCellProps = TdHTMLAttributes<HTMLTableCellElement> & { headsRow: boolean };

/** A screen reader tells the cell that heads a row with the row's buttons: nobody else hears whose they are. */
export function RowCell({ headsRow, ...attributes }: RowCellProps): ReactElement {
  return headsRow ? <th {...attributes} scope="row" /> : <td {...attributes} />;
}
