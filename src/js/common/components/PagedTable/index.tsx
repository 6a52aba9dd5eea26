import { Table } from "antd";
import { type ComponentType, type HTMLAttributes, type KeyboardEvent, memo, type ReactElement } from "react";
import type { Id } from "../../records/UserRecord";
import type { Holding } from "../../utils/holding";
import { classNames } from "../../utils/styled";
import type { Column } from "./column";
import { type Page, Pager } from "./Pager";

type PagedTableProps<Row> = Page & {
  className?: string;
  columns: readonly Column<Row>[];
  /** Those of the page. */
  rows: Iterable<Row>;
  onRowClick: (row: Row) => void;
  onFetchAtOffset: (offset: number) => void;
  /** Stands in place of the table while it has no rows. */
  NoData: ComponentType;
};

/** A list of cases or the like that the server hands out page by page. Given the same things, it is not drawn again. */
export const PagedTable = memo(DrawnTable) as typeof DrawnTable;

function DrawnTable<Row extends Holding<{ id: Id }>>({
  className,
  columns,
  rows,
  onRowClick,
  onFetchAtOffset,
  NoData,
  ...page
}: PagedTableProps<Row>): ReactElement {
  const records = [...rows];
  if (records.length === 0) return <NoData />;

  const openable = (row: Row): HTMLAttributes<HTMLElement> => ({
    tabIndex: 0,
    onClick: () => onRowClick(row),
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key === "Enter" && event.target === event.currentTarget) onRowClick(row);
    },
  });

  return (
    <div className={classNames("case-list-table", className)}>
      <Table<Row>
        size="small"
        columns={columns.map(({ columnName, displayName, cssClassName, drawCell }) => ({
          key: columnName,
          title: displayName,
          className: cssClassName,
          render: (_, row) => drawCell(row),
        }))}
        dataSource={records}
        rowKey={(row) => String(row.get("id"))}
        rowClassName="parent-row"
        onRow={openable}
        pagination={false}
      />
      <Pager {...page} onFetchAtOffset={onFetchAtOffset} />
    </div>
  );
}
