/*
 * Shows the system-wide audit trail from the store. Opening it dispatches a fetch at offset 0, and
 * the trail later hands its own filters to the same action.
 */
import { type ReactElement, useEffect } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AdminPageState } from "../store";
import { SystemAuditTrail } from "./SystemAuditTrail";

const { FetchSystemManagerAudit } = VornalixAdminActions.Actions;

/** Who did what, in the whole system. */
export function SystemManagerAudit({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  // As long as dispatch stays the same function, a render caused by new audits in the store does
  // not fetch again.
  useEffect(() => {
    dispatch(FetchSystemManagerAudit({ offset: 0 }));
  }, [dispatch]);
  return (
    <SystemAuditTrail
      audits={store.get("vornalixAdmin").get("audits")}
      load={loadOf(store, "systemAudits")}
      searchedBy="Search by username, email, or event keywords"
      hiddenCase
      onFetch={(filter) => dispatch(FetchSystemManagerAudit(filter))}
    />
  );
}
