/*
 * Puts the lists of cases and the audit trail into tabs and opens the dialogs that act on a single
 * case. Lists, counts and loading states come from the store; local state holds just the case that
 * a dialog is about. A click in a list sets that case, the dialog appears, and confirming clears
 * it and dispatches the action that moves the case. Clicks on tabs fetch the matching list.
 */
import { type ReactElement, useState } from "react";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import { CaseTabs } from "../../../common/components/lists/FilteredCases/CaseTabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { InboxListType } from "../../../common/records/cases/ServiceInbox";
import { loadOf } from "../../../common/reducers/loads";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ReviewQuestionsModal } from "../../../doctor/newVersion/component/ReviewQuestionsModal";
import { ServiceActions } from "../../actions/ServiceActions";
import type { ServicePageState } from "../../store";
import { destinationsIn, SHARED_INBOX } from "../../utils/destinations";
import { AssignCaseModal } from "./AssignCaseModal";
import type { Row } from "./cells";
import { InboxAuditTrail } from "./InboxAuditTrail";
import { InboxCaseList } from "./InboxCaseList";
import classes from "./ServiceSharedInbox.module.css";

const { FetchServiceInboxCases, SharedAssigningCase, WorklistReassigningCase } = ServiceActions.Actions;

/** Where a service's managers find all its cases, and give them to others. */
export function ServiceSharedInbox({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  // Assigning and redirecting have separate states because their dialogs offer different
  // destinations and dispatch different actions. Null means that the dialog is closed.
  const [assigned, setAssigned] = useState<Row | null>(null);
  const [redirected, setRedirected] = useState<Row | null>(null);
  const [reviewed, setReviewed] = useState<Persistent<CaseRecord> | null>(null);
  const state = store.get("service");
  const service = state.get("selected");
  const user = store.get("user");
  // Stands after the useState calls, since React needs the same hooks in the same order on each
  // render, with or without a service.
  if (!service) return null;

  // Builds the tab of one list. The list type serves as the tab's key, the key into the inbox and
  // the end of the load's name, so the three have to agree. A move opens the assigning dialog
  // unless another handler is given, as for the worklist.
  const tabOf = (listType: InboxListType, title: string, onMove: (row: Row) => void = setAssigned) => {
    const list = state.get("serviceInbox").get(listType);
    // Null keeps the number out of the title of the completed list. A count of 0 is still shown,
    // as in "Worklist (0)".
    const count = listType === "completed" ? null : list.get("count");
    return {
      key: listType,
      label: count === null ? title : `${title} (${count})`,
      children: (
        <InboxCaseList
          list={list}
          load={loadOf(store, `inbox.${listType}`)}
          service={service}
          user={user}
          dispatch={dispatch}
          onReview={setReviewed}
          onMove={onMove}
        />
      ),
    };
  };
  const audits = {
    key: "audit",
    label: "Audit trail",
    children: (
      <InboxAuditTrail
        audits={state.get("caseLogsParams").get("audits")}
        load={loadOf(store, "caseAudits")}
        user={user}
        dispatch={dispatch}
      />
    ),
  };
  // Also a click on the open tab brings its list up to date.
  const fetchList = (key: string): void => {
    // The audit trail is left out because it is not a case list and sends its own request on
    // mounting. The other keys are list types, which is what the cast relies on.
    if (key !== audits.key) dispatch(FetchServiceInboxCases({ listType: key as InboxListType }));
  };

  // The service's rights decide which tabs exist: canReport gives the shared inbox, the worklist
  // and the completed cases, canBookErs the e-RS list, and canRead the audit trail. These rights
  // do not settle who may move a case; the list reads that from the user.
  return (
    <div className={classes.inbox}>
      <ServiceHeadingRow service={service} user={user} dispatch={dispatch} />
      <CaseTabs
        onTabClick={fetchList}
        items={[
          ...(service.get("canReport")
            ? [tabOf("shared", "Shared inbox"), tabOf("worklist", "Worklist", setRedirected)]
            : []),
          ...(service.get("canBookErs") ? [tabOf("ers", "e-RS workstream")] : []),
          ...(service.get("canReport") ? [tabOf("completed", "Completed cases")] : []),
          ...(service.get("canRead") ? [audits] : []),
        ]}
      />
      {assigned && (
        <AssignCaseModal
          title={`Assign Case ${assigned.get("id")}`}
          content="Select a specialist to complete this case"
          placeholder="Select specialist"
          destinations={destinationsIn(service)}
          onClose={() => setAssigned(null)}
          onConfirm={(specialist) => {
            // Closes this dialog before the action puts up its own question. The variable still
            // holds the row in this render, so the dispatch below gets it even though the state is
            // being cleared.
            setAssigned(null);
            dispatch(SharedAssigningCase({ item: assigned, caseId: assigned.get("id"), specialist }));
          }}
        />
      )}
      {redirected && (
        <AssignCaseModal
          title={`Redirect Case ${redirected.get("id")}`}
          content="Select a new destination for this case"
          placeholder="Select destination"
          destinations={[SHARED_INBOX, ...destinationsIn(service)]}
          onClose={() => setRedirected(null)}
          onConfirm={(specialist) => {
            // Closed first, as with assigning. What is passed on as the specialist may here also
            // be the shared inbox, which is the first destination offered.
            setRedirected(null);
            dispatch(WorklistReassigningCase({ item: redirected, caseId: redirected.get("id"), specialist }));
          }}
        />
      )}
      {reviewed && (
        <ReviewQuestionsModal consultation={reviewed} me={user} dispatch={dispatch} onHide={() => setReviewed(null)} />
      )}
    </div>
  );
}
