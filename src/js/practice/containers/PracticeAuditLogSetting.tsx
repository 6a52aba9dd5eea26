import { type ReactElement, useEffect } from "react";
import type { Column } from "../../common/components/FilteredCases/CaseTable";
import { TablePage } from "../../common/components/FilteredCases/TablePage";
import type { StoreProps } from "../../common/immutable-store";
import type { ConfigurationChange } from "../../common/records/ConfigurationChange";
import type { Id } from "../../common/records/UserRecord";
import { loadOf } from "../../common/reducers/loads";
import { auditPeriods } from "../../common/utils/periods";
import type { Persistent } from "../../common/utils/persistent";
import { TrailSearch } from "../../service/components/TrailSearch";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";

const { FetchPracticeChangeLog } = PracticeActions.Actions;

const COLUMNS: Column<Persistent<ConfigurationChange & { id: Id }>>[] = [
  { title: "Name", cell: (change) => change.get("name") },
  { title: "Time", cell: (change) => change.get("dateCreated") },
  { title: "Details", cell: (change) => change.get("changeDescription") },
];

/** What was changed in the practice's settings. */
export function PracticeAuditLogSettings({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  useEffect(() => {
    dispatch(FetchPracticeChangeLog({ offset: 0 }));
  }, [dispatch]);
  const log = store.get("practice").get("changeLog");
  const [offset, count] = [log.get("offset"), log.get("count")];
  return (
    <TrailSearch
      title="Search actions"
      searchedBy="Search by username, email"
      periods={auditPeriods}
      users={log.get("users")}
      count={count}
      onFetch={(filter) => dispatch(FetchPracticeChangeLog(filter))}
    >
      {(onFetchAtOffset) => (
        <TablePage
          columns={COLUMNS}
          rows={log.get("items")}
          what="changes"
          load={loadOf(store, "changeLog")}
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
