import type { ComponentType, KeyboardEvent, ReactElement } from "react";
import type { Id } from "../../records/UserRecord";
import type { Holding } from "../../utils/holding";
import { classNames } from "../../utils/styled";
import type { Column } from "./column";
import { type Page, Pager } from "./Pager";
import { useTurnBack } from "./useTurnBack";

type PagedTableProps<Row> = Page & {
  className?: string;
  columns: readonly Column<Row>[];
  /** Those of the page. */
  rows: Iterable<Row>;
  onRowClick: (row: Row) => void;
  /** Not every row may lead somewhere. */
  opensRow?: (row: Row) => boolean;
  onFetchAtOffset?: (offset: number) => void;
  /** Stands in place of the table while it has no rows. */
  NoData: ComponentType;
};

/**
 * A list of cases or the like that the server hands out page by page. The toolkit's own table would add 60 kB to the
 * page and do nothing here that the browser's cannot.
 */
export function PagedTable<Row extends Holding<{ id: Id }>>({
  className,
  columns,
  rows,
  onRowClick,
  opensRow = () => true,
  onFetchAtOffset,
  NoData,
  offset,
  max,
  count,
}: PagedTableProps<Row>): ReactElement | null {
  const records = [...rows];
  const isTurningBack = useTurnBack({ offset, max, count }, records.length === 0, onFetchAtOffset);
  if (isTurningBack) return null;
  if (records.length === 0) return <NoData />;

  const openWithEnter = (event: KeyboardEvent, row: Row): void => {
    if (event.key === "Enter" && event.target === event.currentTarget) onRowClick(row);
  };

  return (
    <div className={classNames("case-list-table", className)}>
      <div className="scroller">
        <table>
          <thead>
            <tr>
              {columns.map(({ columnName, displayName, cssClassName }) => (
                <th key={columnName} className={cssClassName}>
                  {displayName}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {records.map((row) => (
              <tr
                key={String(row.get("id"))}
                className="parent-row"
                {...(opensRow(row) && {
                  tabIndex: 0,
                  onClick: () => onRowClick(row),
                  onKeyDown: (event) => openWithEnter(event, row),
                })}
              >
                {columns.map(({ columnName, cssClassName, drawCell }) => (
                  <td key={columnName} className={cssClassName}>
                    {drawCell(row)}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      <Pager offset={offset} max={max} count={count} onFetchAtOffset={onFetchAtOffset} />
    </div>
  );
}
