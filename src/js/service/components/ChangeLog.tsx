import { type ReactElement, useEffect } from "react";
import type { Column } from "../../common/components/FilteredCases/CaseTable";
import { TablePage } from "../../common/components/FilteredCases/TablePage";
import type { TrailFilter } from "../../common/records/AuditRecord";
import type { ConfigurationChange, ConfigurationChangeLog } from "../../common/records/ConfigurationChange";
import type { Id } from "../../common/records/UserRecord";
import type { Load } from "../../common/reducers/loads";
import type { DeferredAction, Dispatch } from "../../common/utils/buildActions";
import { auditPeriods } from "../../common/utils/periods";
import type { Persistent } from "../../common/utils/persistent";
import { TrailSearch, type TrailSearchProps } from "./TrailSearch";

type ChangeLogProps = Pick<TrailSearchProps, "ticksAll"> & {
  log: Persistent<Required<ConfigurationChangeLog>>;
  load: Load;
  dispatch: Dispatch;
  fetchPage: (filter: TrailFilter) => DeferredAction<unknown>;
};

const COLUMNS: Column<Persistent<ConfigurationChange & { id: Id }>>[] = [
  { title: "Name", cell: (change) => change.get("name") },
  { title: "Time", cell: (change) => change.get("dateCreated") },
  { title: "Details", cell: (change) => change.get("changeDescription") },
];

/** Who has changed what in an organisation's settings. */
export function ChangeLog({ log, load, dispatch, fetchPage, ticksAll }: ChangeLogProps): ReactElement {
  useEffect(() => {
    dispatch(fetchPage({ offset: 0 }));
  }, [dispatch, fetchPage]);
  const [offset, count] = [log.get("offset"), log.get("count")];
  return (
    <TrailSearch
      title="Search actions"
      searchedBy="Search by username, email"
      periods={auditPeriods}
      users={log.get("users")}
      ticksAll={ticksAll}
      count={count}
      onFetch={(filter) => dispatch(fetchPage(filter))}
    >
      {(onFetchAtOffset) => (
        <TablePage
          columns={COLUMNS}
          rows={log.get("items")}
          what="changes"
          load={load}
          onRetry={() => onFetchAtOffset(offset)}
          offset={offset}
          max={log.get("max")}
          count={count}
          onFetchAtOffset={onFetchAtOffset}
        />
      )}
    </TrailSearch>
  );
}
