/*
 * Lists an organisation's requests to delete cases, with a button that opens the form for a new
 * one. It holds no data: the actions come in as props and are sent through `dispatch`, and
 * `requests` and `load` go on to the panel as they are. The first page is fetched on mounting,
 * further ones when the panel asks for an offset.
 */
import { Button } from "antd";
import { type ReactElement, useEffect } from "react";
import { confirmed } from "../../actions/confirmed";
import type { Id } from "../../records/people/UserRecord";
import type { DeferredAction, Dispatch } from "../../utils/store/buildActions";
import { DeleteCaseRequestPanel, type DeleteCaseRequestPanelProps } from "../DeleteCaseRequestPanel";
import { DashboardPanel } from "../newVersion/DashboardPanel";

type OwnDeletionRequestsProps = Pick<DeleteCaseRequestPanelProps, "requests" | "load"> & {
  dispatch: Dispatch;
  /** Those of the organisation's own page. */
  fetchPage: (offset: number) => DeferredAction<unknown>;
  openForm: (isOpen: boolean) => DeferredAction<unknown>;
  cancel: (id: Id) => DeferredAction<unknown>;
};

/** Cases that an organisation wants to have deleted. */
export function OwnDeletionRequests(props: OwnDeletionRequestsProps): ReactElement {
  const { requests, load, dispatch, fetchPage, openForm, cancel } = props;
  // `fetchPage` has to keep its identity between renders: a new function each time would fetch the
  // first page again after every render.
  useEffect(() => {
    dispatch(fetchPage(0));
  }, [dispatch, fetchPage]);

  // The request is cancelled only after the user has agreed; any other outcome leaves it alone.
  async function takeBack(id: Id): Promise<void> {
    const message = "Are you sure you want to cancel request?";
    if (await confirmed({ dispatch }, { message, okLabel: "OK", okStyle: "danger", hideCancel: true }))
      dispatch(cancel(id));
  }
  return (
    <DashboardPanel
      title="Delete request"
      collapsible
      titleButton={
        <Button
          size="small"
          icon={<i className="fa fa-paper-plane" aria-hidden="true" />}
          onClick={() => dispatch(openForm(true))}
        >
          Request delete case
        </Button>
      }
    >
      <DeleteCaseRequestPanel
        requests={requests}
        load={load}
        onFetch={(offset) => dispatch(fetchPage(offset))}
        onCancel={takeBack}
      />
    </DashboardPanel>
  );
}
