import type { ReactElement, ReactNode } from "react";
import type { Id } from "../../../records/people/UserRecord";
import type { Load } from "../../../reducers/loads";
import type { Holding } from "../../../utils/store/holding";
import { Loaded } from "../Loaded";
import { EmptyHint } from "../NoResultFoundComponent";
import { PageButtons } from "../PagedTable/PageButtons";
import { CaseTable, type CaseTableProps } from "./CaseTable";

export type TablePageProps<Row> = Pick<CaseTableProps<Row>, "columns" | "onRowClick"> & {
  rows: Iterable<Row> | null | undefined;
  /** What the rows are. */
  what?: string;
  load: Load;
  onRetry: () => void;
  /** Stands in place of the table when there are no rows. */
  empty?: ReactNode;
  offset: number;
  max: number;
  /** Of all pages; nothing until the server has told it. */
  count: number | null | undefined;
  onFetchAtOffset: (offset: number) => void;
};

/** One page of a list, and the way to the others. */
export function TablePage<Row extends Holding<{ id: Id }>>(props: TablePageProps<Row>): ReactElement {
  const { columns, onRowClick, what = "cases", load, onRetry, offset, max, count, onFetchAtOffset } = props;
  const { empty = <EmptyHint text={`No ${what}`} className="noData" /> } = props;
  const rows = [...(props.rows ?? [])];
  return (
    <>
      <Loaded load={load} what={what} onRetry={onRetry} isEmpty={rows.length === 0} empty={empty}>
        <CaseTable columns={columns} rows={rows} onRowClick={onRowClick} />
      </Loaded>
      <PageButtons
        small
        mostNumbers={10}
        offset={offset}
        max={max}
        count={count ?? 0}
        onFetchAtOffset={onFetchAtOffset}
      />
    </>
  );
}
