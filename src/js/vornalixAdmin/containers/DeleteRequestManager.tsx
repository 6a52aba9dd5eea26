/*
 * Shows the requests for deletion and lets an admin accept or reject them. The list lives in the
 * store: it is fetched from the start on mounting, again on paging and again after an accepted
 * case was read. Accepting deletes nothing here; it leaves a callback and the case in the store,
 * from which `Overlays` takes over.
 */
import { type ReactElement, useEffect } from "react";
import { confirmed } from "../../common/actions/confirmed";
import { DeleteCaseRequestPanel } from "../../common/components/DeleteCaseRequestPanel";
import { DashboardPanel } from "../../common/components/newVersion/DashboardPanel";
import type { StoreProps } from "../../common/immutable-store";
import type { Id } from "../../common/records/people/UserRecord";
import { loadOf } from "../../common/reducers/loads";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AdminPageState } from "../store";

const { DeleteCaseCallback, FetchDeleteRequest, ReadReport, RejectRequest } = VornalixAdminActions.Actions;

/** Cases that practices and services want to have deleted. */
export function DeleteRequestManager({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  useEffect(() => {
    dispatch(FetchDeleteRequest(0));
  }, [dispatch]);

  /** The case is read first, and deleted from there. A colleague may have answered the request before. */
  async function accept(caseId: Id): Promise<void> {
    // Stored before the case is read, because the dialogs that open from it take the callback from
    // the store. When it runs, it fetches the list once more.
    dispatch(DeleteCaseCallback({ fromAdmin: false, callback: () => dispatch(FetchDeleteRequest()) }));
    await dispatch(ReadReport(caseId));
    // Runs whether or not the case is deleted in the end, so a request that a colleague has
    // answered shows its new status.
    dispatch(FetchDeleteRequest());
  }

  async function reject(id: Id): Promise<void> {
    const message = "Are you sure you want to reject request?";
    // There is no cancel button; dismissing the dialog, as with Escape, yields a falsy answer and
    // nothing is sent.
    if (await confirmed({ dispatch }, { message, okLabel: "OK", okStyle: "danger", hideCancel: true }))
      dispatch(RejectRequest(id));
  }
  return (
    <DashboardPanel title="Delete request" collapsible>
      <DeleteCaseRequestPanel
        requests={store.get("vornalixAdmin").get("deleteRequests")}
        load={loadOf(store, "deletionRequests")}
        onFetch={(offset) => dispatch(FetchDeleteRequest(offset))}
        onAccept={accept}
        onReject={reject}
      />
    </DashboardPanel>
  );
}
