/*
 * Shows the audit trail of a service's people, with a filter by user and an export. The entries,
 * the users and the chosen ones live in the store, while the words and days of the search are
 * handed in by AuditTrail. Each change is dispatched as an action, and the new entries come back
 * through the store.
 */
import { type ReactElement, useEffect } from "react";
import { FilterButton } from "../../common/components/lists/FilteredCases/FilterButton";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { ticksOf } from "../../common/utils/store/ticks";
import { auditPeriods, thisWeek } from "../../common/utils/times/periods";
import { CheckboxUserList } from "../../practice/containers/PracticeInbox/CheckboxUserList";
import { ServiceActions } from "../actions/ServiceActions";
import { AuditTrail } from "../components/AuditTrail";
import { ExportButton } from "../components/ExportButton";
import type { WholeSearch } from "../components/TrailSearch";
import type { ServicePageState } from "../store";

const { DownloadServiceAdminAuditTrail, FetchServiceAdminAuditTrail, UpdateSelectUsers } = ServiceActions.Actions;

/** What the service's people did. Those of them who are chosen stay chosen after the trail has been left. */
export function ServiceManagerAudit({ store, dispatch }: StoreProps<ServicePageState>): ReactElement {
  // Runs when the trail is mounted and not at later renders, as dispatch stays the same. It asks
  // for this week without a search word; further fetches come from onFetch and the user filter.
  useEffect(() => {
    dispatch(FetchServiceAdminAuditTrail({ offset: 0, from: thisWeek.start, to: thisWeek.end, searchKey: "" }));
  }, [dispatch]);
  const trail = store.get("service").get("auditLogsParams");
  const userIds = trail
    .get("users")
    .toArray()
    .map((user) => user.get("id"));
  // Called with the current search, so that filtering by users and exporting both apply to the
  // words and days in use, not to those of the first fetch.
  const more = (search: WholeSearch): ReactElement => (
    <>
      <FilterButton glyph="user" label="Filter By users">
        <CheckboxUserList
          title={null}
          items={trail.get("users")}
          selectItems={ticksOf(userIds, trail.get("selectedDoctors"))}
          onUpdateTypeFilter={(items) => dispatch(UpdateSelectUsers({ items, offset: 0, ...search }))}
        />
      </FilterButton>
      <ExportButton onClick={() => dispatch(DownloadServiceAdminAuditTrail(search))} />
    </>
  );
  return (
    <AuditTrail
      audits={trail.get("audits")}
      load={loadOf(store, "adminAudits")}
      user={store.get("user")}
      title="Search actions"
      searchedBy="Search by username, email"
      periods={auditPeriods}
      more={more}
      onFetch={(filter) => dispatch(FetchServiceAdminAuditTrail(filter))}
    />
  );
}
