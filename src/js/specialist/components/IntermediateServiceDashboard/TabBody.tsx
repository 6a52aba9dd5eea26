/*
 * Joins a tab's state to the shared case list: the search field, the filters, the table and its
 * paging. Values flow down from `data` and `load`, and what the user does goes back up as a set of
 * changes. A search goes through `onSearch`, while turning a page goes through `onNarrow`, which
 * leaves the ticked filters in force.
 */
import type { ReactElement } from "react";
import { FilteredCases } from "../../../common/components/lists/FilteredCases";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { Waiting } from "../../../common/components/lists/Loaded";
import { trackEvent } from "../../../common/mixpanel";
import type { DashboardService } from "../../../common/records/cases/DashboardData";
import type { Load } from "../../../common/reducers/loads";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { IntermediateTabState } from "../../reducers/dashboard/DashboardState";
import type { Row } from "./columns";
import { Filters } from "./Filters";

/**
 * Holds just the fields that one action alters, such as `{ offset: 20 }` for another page.
 */
export type Changes = Partial<IntermediateTabState>;

export type TabBodyProps = {
  data: Persistent<IntermediateTabState>;
  load: Load;
  service: Persistent<DashboardService>;
  columns: Column<Row>[];
  isCompleted?: boolean;
  /** Looks anew, with nothing ticked off. */
  onSearch: (changes: Changes) => void;
  /** Looks within what was found. */
  onNarrow: (changes: Changes) => void;
  /** Looks for the same again. */
  onRetry: () => void;
};

/** One tab: its search, its filters and a page of its cases. */
export function TabBody(props: TabBodyProps): ReactElement {
  const { data, load, onSearch, onNarrow, onRetry, columns } = props;
  // While the tab is busy, this replaces the search field and the filters as well as the table.
  if (data.get("busy")) return <Waiting />;

  const search = (searchKey: string): void => {
    // A search with nothing typed becomes null and is not tracked.
    onSearch({ searchKey: searchKey || null });
    // Without what was typed: it may name a patient.
    if (searchKey) trackEvent("IS - Search cases");
  };

  return (
    <FilteredCases
      searchedBy="Case number, referrer name, NHS number, patient name"
      searchKey={data.get("searchKey")}
      onSearch={search}
      filters={<Filters {...props} />}
      columns={columns}
      rows={data.get("items")}
      load={load}
      onRetry={onRetry}
      offset={data.get("offset")}
      max={data.get("max")}
      count={data.get("count")}
      onFetchAtOffset={(offset) => onNarrow({ offset })}
    />
  );
}
