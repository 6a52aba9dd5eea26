/*
 * Shows a log of changes page by page beneath a search. The first page is fetched on mounting;
 * later filters come from TrailSearch, which also hands ChangePage a function for fetching at an
 * offset. Results return through the `log` and `load` props, so nothing fetched is kept here.
 */
import { type ReactElement, useEffect, useEffectEvent, useRef } from "react";
import type { Column } from "../../common/components/lists/FilteredCases/CaseTable";
import { TablePage } from "../../common/components/lists/FilteredCases/TablePage";
import type {
  ConfigurationChange,
  ConfigurationChangeLog,
} from "../../common/records/administration/ConfigurationChange";
import type { TrailFilter } from "../../common/records/cases/AuditRecord";
import type { Id } from "../../common/records/people/UserRecord";
import type { Load } from "../../common/reducers/loads";
import type { DeferredAction, Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { auditPeriods } from "../../common/utils/times/periods";
import { TrailSearch, type TrailSearchProps } from "./TrailSearch";

type ChangeLogProps = Pick<TrailSearchProps, "ticksAll"> &
  Partial<Pick<TrailSearchProps, "periods">> & {
    log: Persistent<Required<ConfigurationChangeLog>>;
    load: Load;
    dispatch: Dispatch;
    /**
     * Has to stay the same function from render to render: the effect that fetches the first page
     * depends on it and would otherwise start again each time.
     */
    fetchPage: (filter: TrailFilter) => DeferredAction<unknown>;
    /** Another number when its reader comes back to it: others add to the log. */
    visit?: number;
  };

const COLUMNS: Column<Persistent<ConfigurationChange & { id: Id }>>[] = [
  { title: "Name", cell: (change) => change.get("name") },
  { title: "Time", cell: (change) => change.get("dateCreated") },
  { title: "Details", cell: (change) => change.get("changeDescription") },
];

/** Who has changed what in an organisation's settings, or in others. */
export function ChangeLog(props: ChangeLogProps): ReactElement {
  const { log, dispatch, fetchPage, periods = auditPeriods, ticksAll } = props;
  useEffect(() => {
    dispatch(fetchPage({ offset: 0 }));
  }, [dispatch, fetchPage]);
  return (
    <TrailSearch
      title="Search actions"
      searchedBy="Search by username, email"
      periods={periods}
      users={log.get("users")}
      ticksAll={ticksAll}
      count={log.get("count")}
      onFetch={(filter) => dispatch(fetchPage(filter))}
    >
      {(onFetchAtOffset) => <ChangePage {...props} onFetchAtOffset={onFetchAtOffset} />}
    </TrailSearch>
  );
}

type ChangePageProps = Pick<ChangeLogProps, "log" | "load" | "visit"> & { onFetchAtOffset: (offset: number) => void };

function ChangePage({ log, load, visit, onFetchAtOffset }: ChangePageProps): ReactElement {
  // Asks for the page that is being shown, not the first one, both on a retry and on a new visit.
  const fetchAnew = (): void => onFetchAtOffset(log.get("offset"));
  // As an effect event it sees the latest log and fetch function without making them dependencies,
  // so turning a page doesn't set off a refresh.
  const refresh = useEffectEvent(fetchAnew);
  // Begins with the visit at mounting, so the first run of the effect fetches nothing beside
  // ChangeLog's own request. When the visit goes from 1 to 2, the two differ, the page is fetched
  // and 2 is remembered.
  const shownAt = useRef(visit);
  useEffect(() => {
    if (shownAt.current !== visit) refresh();
    shownAt.current = visit;
  }, [visit]);
  return (
    <TablePage
      columns={COLUMNS}
      rows={log.get("items")}
      what="changes"
      load={load}
      onRetry={fetchAnew}
      offset={log.get("offset")}
      max={log.get("max")}
      count={log.get("count")}
      onFetchAtOffset={onFetchAtOffset}
    />
  );
}
