/*
 * Connects one list of the inbox to the table of cases and to the store actions that fill it. The
 * list's own filter gives the search text, offset and page size, and each change goes out as an
 * action carrying the list type, whose result returns through the list prop. Changes take one of
 * two paths: a plain narrowing, or a search that also resets the pathways. Opening and moving a
 * case are handed to the parent.
 */
import type { MapOf } from "immutable";
import { memo, type ReactElement } from "react";
import { FilteredCases } from "../../../common/components/lists/FilteredCases";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { Load } from "../../../common/reducers/loads";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ServiceActions } from "../../actions/ServiceActions";
import type { InboxList } from "../../reducers/service/inbox";
import { specialistsOf } from "../../utils/destinations";
import type { Row } from "./cells";
import { columnsOf } from "./columns";
import { type FilterChanges, InboxFilters } from "./InboxFilters";

const {
  FetchServiceInboxCases,
  FetchServiceInboxCasesByUpdateFilter,
  FetchServiceInboxCasesByUpdatePage,
  ReadReportByServiceAdmin,
} = ServiceActions.Actions;

type InboxCaseListProps = {
  list: InboxList;
  load: Load;
  service: Persistent<ServiceRecord>;
  user: MapOf<UserState>;
  dispatch: Dispatch;
  /**
   * Called with the case once its report has been read, not directly by the click.
   */
  onReview: (call: Persistent<CaseRecord>) => void;
  onMove: (row: Row) => void;
};

/** One of the lists: the shared inbox, the specialists' cases, those with a referral in e-RS, or the completed ones. */
export const InboxCaseList = memo(function InboxCaseList(props: InboxCaseListProps): ReactElement {
  const { list, load, service, user, dispatch, onReview, onMove } = props;
  const filter = list.get("filter");
  const listType = filter.get("listType");
  // The list type stands after the spread, so that no change can steer the request to another
  // list.
  const narrow = (changes: FilterChanges): unknown =>
    dispatch(FetchServiceInboxCasesByUpdateFilter({ ...changes, listType }));
  // Resets the pathways, as the cases now found may belong to others than those ticked; null
  // stands for all of them. In the shared list, a search for "Bell" sends searchKey "Bell",
  // selectedPathwayIds null and listType "shared".
  const search = (changes: FilterChanges): unknown => narrow({ ...changes, selectedPathwayIds: null });

  return (
    <FilteredCases
      searchedBy="Case number, requester name, NHS number, patient name, UBRN"
      searchKey={filter.get("searchKey")}
      onSearch={(searchKey) => search({ searchKey })}
      filters={
        <InboxFilters
          list={list}
          specialists={specialistsOf(service)}
          onSearch={search}
          onNarrow={narrow}
          dispatch={dispatch}
        />
      }
      columns={columnsOf(listType, {
        onOpen: (id) => dispatch(ReadReportByServiceAdmin({ id, callback: onReview })),
        onMove,
        movableIn: writableServiceId(user),
      })}
      rows={list.get("cases")}
      load={load}
      onRetry={() => dispatch(FetchServiceInboxCases({ listType }))}
      offset={filter.get("offset")}
      max={filter.get("max")}
      count={list.get("count")}
      onFetchAtOffset={(offset) => dispatch(FetchServiceInboxCasesByUpdatePage({ listType, offset }))}
    />
  );
});

/** The server's own right for this: the service's record tells another one. */
function writableServiceId(user: MapOf<UserState>) {
  // The right is looked up for the service that the user currently manages, not for the one whose
  // record is shown.
  const id = user.get("currentManagingServiceId");
  const managed = user.get("managingServices")?.find((service) => service.get("id") === id);
  // Undefined if the current service is not among the managed ones or lacks canWrite; the columns
  // then offer no button for moving a case.
  return managed?.get("canWrite") ? managed.get("id") : undefined;
}
