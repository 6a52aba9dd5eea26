/*
 * Binds one page of cases to the shared paged table. The props go whole to the column builder,
 * while the paging values and rows go to the table, and a click on a row is turned into a request
 * to complete that case's report.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { PagedTable } from "../../../common/components/lists/PagedTable";
import type { Page } from "../../../common/components/lists/PagedTable/Pager";
import { NoResultFoundComponent } from "../../../common/components/TableCells";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import { classNames } from "../../../common/utils/screen/styled";
import { type ColumnOptions, columnsOf } from "./columns";

type CallListProps = Page &
  ColumnOptions & {
    load?: Load;
    /** The cases of the page. */
    items: List<CaseRow>;
    /** A class that tells the list, such as "messages". */
    mode?: string;
    /**
     * Receives the offset of the page wanted; the list keeps no paging state of its own.
     */
    onFetchAtOffset: (offset: number) => void;
    onStartCompleteReport: (request: { id: Id }) => void;
  };

/** One page of the specialist's cases: the worklist, or those that were answered. */
export function CallList(props: CallListProps): ReactElement {
  const {
    items,
    load,
    offset,
    max,
    count,
    mode,
    isOutstanding = false,
    onFetchAtOffset,
    onStartCompleteReport,
  } = props;
  return (
    <PagedTable
      className={classNames("specialist", mode, isOutstanding && "outstanding")}
      columns={columnsOf(props)}
      load={load}
      rows={items}
      offset={offset}
      max={max}
      count={count}
      opensRow={waitsForReport}
      onRowClick={(call) => onStartCompleteReport({ id: call.get("id") })}
      onFetchAtOffset={onFetchAtOffset}
      NoData={NoResultFoundComponent(isOutstanding)}
    />
  );
}

function waitsForReport(call: CaseRow): boolean {
  // A queued summary overrules the rest. With a summary and no clarification the result is false;
  // once clarified it is true again, until a new summary is queued.
  return Boolean(call.get("clarified") || !call.get("summary")) && !call.get("summaryQueued");
}
