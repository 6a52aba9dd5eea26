/*
 * Draws one of the inbox's lists, picked by name, with its search field, filters, columns and
 * pages. Everything shown comes in through props, and each action sent from here carries the
 * list's name so that the right list changes. Searching dispatches SearchPracticeConsultations,
 * while narrowing and turning a page dispatch NarrowPracticeConsultations.
 */
import { memo, type ReactElement, useMemo } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { FilteredCases } from "../../../common/components/lists/FilteredCases";
import type { PracticeInboxList } from "../../../common/records/cases/PracticeInbox";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { Load } from "../../../common/reducers/loads";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { OfferedCases } from "../../actions/inboxPages";
import { PracticeActions } from "../../actions/PracticeActions";
import type { InboxList } from "../../reducers/practice/inbox";
import { deletedCaseNotice } from "../../utils/deletedCaseNotice";
import type { Row } from "./cells";
import { columnsOf } from "./columns";
import { InboxFilters } from "./InboxFilters";

const {
  FetchPracticeConsultationFilter,
  FetchPracticeConsultations,
  NarrowPracticeConsultations,
  SearchPracticeConsultations,
} = PracticeActions.Actions;

type InboxCaseListProps = {
  name: PracticeInboxList;
  list: InboxList;
  /**
   * The state of the request for the cases; offeredLoad is that of the request for clinicians and
   * services, which can fail or be repeated on its own.
   */
  load: Load;
  /** Whose cases, and of which services, can be searched for. */
  offered: Persistent<OfferedCases> | null;
  offeredLoad: Load;
  practice: Persistent<PracticeRecord>;
  dispatch: Dispatch;
};

export const InboxCaseList = memo(function InboxCaseList(props: InboxCaseListProps): ReactElement {
  const { name, list, load, offered, offeredLoad, practice, dispatch } = props;
  const filter = list.get("filter");
  // The columns are built from the name, the practice and dispatch, and are kept until one of
  // these changes, so new cases alone do not make new columns.
  const columns = useMemo(() => columnsOf[name](practice, dispatch), [name, practice, dispatch]);
  // The action takes several lists at once; here it gets just this one.
  const fetchAgain = (): unknown => dispatch(FetchPracticeConsultations([name]));
  // A row of the deleted list brings up a notice with the case's id. In the other lists the row
  // itself has no click handler.
  const showDeleted = (row: Row): unknown =>
    dispatch(UIActions.Actions.ShowConfirmation(deletedCaseNotice(row.get("id"))));
  // The deleted list takes its services from its own choices, which is why it passes the load and
  // retry of the cases and offers no clinicians. The others look up their entry in what is offered
  // and pass offeredLoad.
  return (
    <FilteredCases
      searchedBy="Case ID, referrer's name, NHS number, patient's name"
      searchKey={filter.get("searchKey")}
      onSearch={(searchKey) => dispatch(SearchPracticeConsultations({ list: name, searchKey }))}
      filters={
        <InboxFilters
          name={name}
          list={list}
          offered={
            name === "deleted"
              ? { services: list.get("choices")?.get("services"), load, onRetry: fetchAgain }
              : {
                  clinicians: offered?.get(name).get("clinicians"),
                  services: offered?.get(name).get("services"),
                  load: offeredLoad,
                  // Repeats the request for clinicians and services only; the cases are left as
                  // they are.
                  onRetry: () => dispatch(FetchPracticeConsultationFilter()),
                }
          }
          onSearch={(changes) => dispatch(SearchPracticeConsultations({ list: name, ...changes }))}
          onNarrow={(changes) => dispatch(NarrowPracticeConsultations({ list: name, ...changes }))}
        />
      }
      columns={columns}
      rows={list.get("cases")}
      onRowClick={name === "deleted" ? showDeleted : undefined}
      load={load}
      onRetry={fetchAgain}
      offset={filter.get("offset")}
      max={filter.get("max")}
      count={list.get("count")}
      onFetchAtOffset={(offset) => dispatch(NarrowPracticeConsultations({ list: name, offset }))}
    />
  );
});
