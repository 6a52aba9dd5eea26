import type { ReactElement, ReactNode } from "react";
import type { Id } from "../../../records/people/UserRecord";
import type { Holding } from "../../../utils/store/holding";
import { FilterRow } from "./listBlocks";
import { SearchBlock, type SearchBlockProps } from "./SearchBlock";
import { TablePage, type TablePageProps } from "./TablePage";

type FilteredCasesProps<Row> = SearchBlockProps &
  TablePageProps<Row> & {
    /** A `FilterButton` for each. */
    filters: ReactNode;
  };

/** Cases that are searched for, narrowed down and turned over page by page. */
export function FilteredCases<Row extends Holding<{ id: Id }>>(props: FilteredCasesProps<Row>): ReactElement {
  return (
    <>
      <SearchBlock {...props} />
      <FilterRow>{props.filters}</FilterRow>
      <TablePage {...props} />
    </>
  );
}
