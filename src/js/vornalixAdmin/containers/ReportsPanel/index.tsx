/*
 * Lays out the report list: a button to create a report, the filters, and the table with its
 * pages. Rows, filter values and paging come from the store through `reportsState`, while the
 * expanded rows are local state. Filters and page changes dispatch actions, and their results
 * return as new props. The first fetch isn't made here, so it has to be dispatched from outside,
 * as the panel's test does.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { FilterRow, SearchGroup } from "../../../common/components/lists/FilteredCases/listBlocks";
import { TablePage } from "../../../common/components/lists/FilteredCases/TablePage";
import { EmptyHint } from "../../../common/components/lists/NoResultFoundComponent";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { toggled } from "../../../common/utils/store/toggled";
import type { CheckboxItem } from "../../../practice/containers/PracticeInbox/CheckboxList";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { ReportsState } from "../../reducers/reports";
import { columnsOf, type RowHandlers } from "./columns";
import { ReportFilters } from "./ReportFilters";
import classes from "./ReportsPanel.module.css";

const { FetchReportConfigs } = VornalixAdminActions.Actions;

type ReportsPanelProps = RowHandlers & {
  reportsState: MapOf<ReportsState>;
  /**
   * State of the list request, handed to the table together with a way to retry.
   */
  load: Load;
  /** The commissioning groups that the list can be narrowed to. */
  allCcgs: CheckboxItem[];
  onCreateNewReport: () => void;
  dispatch: Dispatch;
};

/** The list of scheduled reports, with its filters. */
export function ReportsPanel(props: ReportsPanelProps): ReactElement {
  // What remains in `handlers` are the row callbacks, passed on to the columns as a whole. A new
  // prop that isn't one of them should be taken out here by name.
  const { reportsState: reports, load, allCcgs, onCreateNewReport, dispatch, ...handlers } = props;
  // Holds ids rather than records, so a row stays expanded when a new fetch replaces its record.
  const [expandIds, setExpandIds] = useState<Id[]>([]);
  const expand = (id: Id): void => setExpandIds(toggled(expandIds, id));
  // Serves both paging and retrying; a retry asks again for the offset that the store holds.
  const fetchAtOffset = (offset: number): unknown => dispatch(FetchReportConfigs({ offset }));
  return (
    <>
      <SearchGroup>
        <Button type="primary" danger className={classes.create} onClick={onCreateNewReport}>
          Create New Report
        </Button>
      </SearchGroup>
      <FilterRow className={classes.filters}>
        <ReportFilters params={reports.get("params")} allCcgs={allCcgs} dispatch={dispatch} />
      </FilterRow>
      <TablePage
        columns={columnsOf({ ...handlers, expandIds, onExpand: expand, dispatch })}
        rows={reports.get("items")}
        what="reports"
        load={load}
        onRetry={() => fetchAtOffset(reports.get("offset"))}
        empty={<EmptyHint text="No cases" className="noData" />}
        offset={reports.get("offset")}
        max={reports.get("max")}
        count={reports.get("count")}
        onFetchAtOffset={fetchAtOffset}
      />
    </>
  );
}
