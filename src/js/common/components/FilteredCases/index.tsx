import type { ReactElement, ReactNode } from "react";
import type { Id } from "../../records/UserRecord";
import type { Load } from "../../reducers/loads";
import type { Holding } from "../../utils/holding";
import { Loaded } from "../Loaded";
import { EmptyHint } from "../NoResultFoundComponent";
import { PageButtons } from "../PagedTable/PageButtons";
import { CaseTable, type Column } from "./CaseTable";
import classes from "./FilteredCases.module.css";
import { FilterRow, SearchGroup } from "./listBlocks";
import { SearchBox, type SearchBoxProps } from "./SearchBox";

type FilteredCasesProps<Row> = SearchBoxProps & {
  /** A `FilterButton` for each. */
  filters: ReactNode;
  columns: readonly Column<Row>[];
  /** Those of the page. */
  rows: Iterable<Row> | null | undefined;
  load: Load;
  onRetry: () => void;
  offset: number;
  max: number;
  /** Of all pages; nothing until the server has told it. */
  count: number | null | undefined;
  onFetchAtOffset: (offset: number) => void;
  /** Stands in place of the table when there are no cases. */
  empty?: ReactNode;
};

/** Cases that are searched for, narrowed down and turned over page by page. */
export function FilteredCases<Row extends Holding<{ id: Id }>>(props: FilteredCasesProps<Row>): ReactElement {
  const { searchedBy, searchKey, onSearch, onType, filters, columns, load, onRetry, ...page } = props;
  const { offset, max, count, onFetchAtOffset, empty = <EmptyHint text="No cases" className="noData" /> } = page;
  const rows = [...(page.rows ?? [])];
  return (
    <>
      <SearchGroup>
        <h2 className="title">Search cases</h2>
        <SearchBox searchedBy={searchedBy} searchKey={searchKey} onSearch={onSearch} onType={onType} />
        {typeof count === "number" && <div className="total">Found {count} items</div>}
      </SearchGroup>
      <FilterRow className={classes.filters}>{filters}</FilterRow>
      <Loaded load={load} what="cases" onRetry={onRetry} isEmpty={rows.length === 0} empty={empty}>
        <CaseTable columns={columns} rows={rows} />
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
