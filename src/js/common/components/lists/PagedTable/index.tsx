import type { ComponentType, KeyboardEvent, ReactElement } from "react";
import type { Id } from "../../../records/people/UserRecord";
import type { Load } from "../../../reducers/loads";
import { classNames } from "../../../utils/screen/styled";
import { useAimedClicks } from "../../../utils/screen/useAimedClicks";
import type { Holding } from "../../../utils/store/holding";
import { Loaded } from "../Loaded";
import { RowCell, rowHeadingOf } from "../RowCell";
import type { Column } from "./column";
import { type Page, Pager } from "./Pager";

type PagedTableProps<Row> = Page & {
  className?: string;
  columns: readonly Column<Row>[];
  /** Those of the page. */
  rows: Iterable<Row>;
  onRowClick: (row: Row) => void;
  /** Not every row may lead somewhere. */
  opensRow?: (row: Row) => boolean;
  onFetchAtOffset?: (offset: number) => void;
  /** Stands in place of the table when there are no rows. */
  NoData: ComponentType;
  /** How far the list is; without it, the rows are there. */
  load?: Load;
  /** What its rows are, such as "cases". */
  what?: string;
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
  load = "loaded",
  what = "cases",
  offset,
  max,
  count,
}: PagedTableProps<Row>): ReactElement {
  const records = [...rows];
  const aimedClicks = useAimedClicks();
  const rowHeading = rowHeadingOf(columns.map(({ displayName }) => displayName));
  const openWithEnter = (event: KeyboardEvent, row: Row): void => {
    if (event.key === "Enter" && event.target === event.currentTarget) onRowClick(row);
  };

  return (
    <Loaded
      load={load}
      what={what}
      onRetry={() => onFetchAtOffset?.(offset)}
      isEmpty={records.length === 0}
      empty={<NoData />}
    >
      <div {...aimedClicks} className={classNames("case-list-table", className)}>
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
                  {columns.map(({ columnName, displayName, cssClassName, drawCell }) => (
                    <RowCell key={columnName} headsRow={displayName === rowHeading} className={cssClassName}>
                      {drawCell(row)}
                    </RowCell>
                  ))}
                </tr>
              ))}
            </tbody>
          </table>
        </div>
        <Pager offset={offset} max={max} count={count} onFetchAtOffset={onFetchAtOffset} />
      </div>
    </Loaded>
  );
}
