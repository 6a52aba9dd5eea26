/*
 * Draws one of the three filtered e-RS lists: its search box, filters, table and paging. The name
 * of the list picks both its look and its set of actions, so a single component serves all three.
 * Rows go through rowsOf for masking before they reach the table, and each change of filter or
 * page is dispatched, to come back as new params and data.
 */
import { memo, type ReactNode } from "react";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { FilteredCases } from "../../../common/components/lists/FilteredCases";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import type { Load } from "../../../common/reducers/loads";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { actionsOf } from "../../actions/ServiceActions/ersListActions";
import type { ShownPage } from "../../actions/ServiceActions/ersLists";
import type { ErsListParams, FilteredErsList } from "../../reducers/service/ersLists";
import { failedColumns, type RowActions, resolvedColumns, submittedColumns } from "./columns";
import { ErsFilters } from "./ErsFilters";
import { type Entry, rowsOf } from "./masking";

/**
 * Columns are a function because the buttons in a row need the handlers of the screen.
 */
type ListLook = { columns: (actions: RowActions) => Column<Entry>[]; empty?: ReactNode };

/**
 * Typed by list name, so a new list doesn't compile until it has a look here.
 */
const LOOKS: Record<FilteredErsList, ListLook> = {
  failed: { columns: failedColumns },
  submitted: {
    columns: submittedColumns,
    empty: <EmptyListNotice glyph="info-circle">No cases have been sent to e-RS</EmptyListNotice>,
  },
  resolve: { columns: resolvedColumns },
};

type ErsCaseListProps = {
  list: FilteredErsList;
  data: Persistent<ShownPage>;
  params: Persistent<ErsListParams>;
  load: Load;
  isMaskedPatient: boolean;
  /**
   * Has to be the same object from one rendering to the next, or memo can't skip any.
   */
  actions: RowActions;
  dispatch: Dispatch;
};

/** Cases that have left the outbox: refused, sent, or dealt with by hand. */
export const ErsCaseList = memo(function ErsCaseList(props: ErsCaseListProps) {
  const { list, data, params, load, isMaskedPatient, actions, dispatch } = props;
  // Typing only stores the text through setFilter, while a submitted search goes through search.
  // Turning a page uses narrow with nothing but the offset, and a retry calls fetch without
  // arguments.
  const { fetch, narrow, search, setFilter } = actionsOf(list);
  const { columns, empty } = LOOKS[list];
  // Only the failed list goes without the filter by resolved date, since isSettled is false for it
  // alone.
  return (
    <FilteredCases
      searchedBy="Case number, clinician name, NHS number, patient's name"
      searchKey={params.get("searchKey")}
      onSearch={(searchKey) => dispatch(search({ searchKey }))}
      onType={(searchKey) => dispatch(setFilter({ searchKey }))}
      filters={
        <ErsFilters
          data={data}
          params={params}
          isSettled={list !== "failed"}
          onSearch={(changes) => dispatch(search(changes))}
          onNarrow={(changes) => dispatch(narrow(changes))}
        />
      }
      columns={columns(actions)}
      rows={rowsOf(data, isMaskedPatient)}
      load={load}
      onRetry={() => dispatch(fetch())}
      empty={empty}
      offset={data.get("offset")}
      max={data.get("max")}
      count={data.get("count")}
      onFetchAtOffset={(offset) => dispatch(narrow({ offset }))}
    />
  );
});
