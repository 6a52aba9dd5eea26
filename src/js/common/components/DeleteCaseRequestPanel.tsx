/*
 * Lists requests page by page and puts buttons beside those that are still pending. The callbacks
 * for decisions are split from the other props and handed through the column definitions to
 * Buttons, where each one that is present yields a button. Nothing is changed here: the callbacks
 * report a decision, and the new status has to arrive with the next `requests`.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CaseDeletionRequest, DeletionRequestPage } from "../records/cases/CaseDeletionRequest";
import type { Id } from "../records/people/UserRecord";
import type { Load } from "../reducers/loads";
import { leaveFocusTo } from "../utils/screen/leaveFocusTo";
import type { Persistent } from "../utils/store/persistent";
import classes from "./DeleteCaseRequestPanel.module.css";
import { momentOf, whoDid } from "./lists/AuditTable/texts";
import type { Column } from "./lists/FilteredCases/CaseTable";
import { TablePage } from "./lists/FilteredCases/TablePage";
import { EmptyHint } from "./lists/NoResultFoundComponent";

/**
 * An immutable record, read with `get` rather than by property.
 */
type Request = Persistent<CaseDeletionRequest>;

/** What can be done with a request as long as nobody has decided. */
type Decisions = {
  /** Those of the system's administrators: they delete the case, or don't. */
  onAccept?: (caseId: Id) => void;
  onReject?: (id: Id) => void;
  /** That of whoever has asked. */
  onCancel?: (id: Id) => void;
};

/**
 * Leaving out a decision's callback hides its button, so the caller settles by its props who can
 * do what.
 */
export type DeleteCaseRequestPanelProps = Decisions & {
  requests: Persistent<DeletionRequestPage>;
  load: Load;
  onFetch: (offset: number) => void;
};

/**
 * Keyed by the status as the record holds it. Partial, because a status that isn't listed yields
 * undefined, which the column turns into a dash.
 */
const STATUS_LABELS: Partial<Record<string, string>> = {
  Requesting: "Pending",
  Reject: "Rejected",
  Accept: "Case Deleted",
  Cancel: "Cancel",
};

/** Cases that the system's administrators are asked to delete, and what has become of that. */
export function DeleteCaseRequestPanel(props: DeleteCaseRequestPanelProps): ReactElement {
  const { requests, load, onFetch, ...decisions } = props;
  // Kept for a retry, which asks for the page on show again rather than for the first.
  const offset = requests.get("offset");
  // The negative tabIndex lets a script focus this element without making it a tab stop. Together
  // with `data-items` it is the target that leaveFocusToRequests names.
  return (
    <div tabIndex={-1} data-items>
      <TablePage
        columns={columnsOf(decisions)}
        rows={requests.get("items")}
        what="requests"
        load={load}
        onRetry={() => onFetch(offset)}
        empty={<EmptyHint text="No request" className="noData" />}
        offset={offset}
        max={requests.get("max")}
        count={requests.get("count")}
        onFetchAtOffset={onFetch}
      />
    </div>
  );
}

/**
 * Built anew on each render, since the last column closes over the current callbacks. An empty
 * reason or case number is shown as a dash too, because of `||`.
 */
const columnsOf = (decisions: Decisions): Column<Request>[] => [
  { title: "ID", cell: (request) => request.get("id") },
  { title: "Requester", cell: whoDid },
  { title: "Date", cell: momentOf },
  { title: "CaseId", cell: (request) => request.get("caseId") || " - " },
  { title: "Reason", cell: (request) => <span className={classes.reason}>{request.get("reason") || " - "}</span> },
  { title: "Status", cell: (request) => STATUS_LABELS[request.get("status")] ?? " - " },
  {
    title: "",
    // Compares the raw status, not its label: "Requesting" gets buttons, though the reader sees
    // "Pending".
    cell: (request) =>
      request.get("status") === "Requesting" ? (
        <Buttons request={request} {...decisions} />
      ) : (
        <span className={classes.none}>-</span>
      ),
  },
];

/** They go once it is decided. */
const leaveFocusToRequests = leaveFocusTo("[data-items]");

function Buttons({ request, onAccept, onReject, onCancel }: Decisions & { request: Request }): ReactElement {
  // The two are not interchangeable: accepting names the case that is to be deleted, while
  // rejecting and cancelling name the request.
  const [id, caseId] = [request.get("id"), request.get("caseId")];
  return (
    <span ref={leaveFocusToRequests} className={classes.buttons}>
      {onAccept && (
        <Button size="small" danger onClick={() => onAccept(caseId)}>
          Accept
        </Button>
      )}
      {onReject && (
        <Button size="small" type="primary" onClick={() => onReject(id)}>
          Reject
        </Button>
      )}
      {onCancel && (
        <Button size="small" danger onClick={() => onCancel(id)}>
          Cancel
        </Button>
      )}
    </span>
  );
}
