/*
 * Shows the audit trail of deleted cases. It fetches from offset 0 when it appears; later fetches
 * come from SystemAuditTrail with its filter, and the export button gets the current search.
 */
import { type ReactElement, useEffect } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { ExportButton } from "../../service/components/ExportButton";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AdminPageState } from "../store";
import { SystemAuditTrail } from "./SystemAuditTrail";

/**
 * Taken out while the module loads, so the actions must be built by then.
 */
const { DownloadCaseManagerAudit, FetchCaseManagerAudit } = VornalixAdminActions.Actions;

/** Who had which case deleted, and why. */
export function CaseManagerAudit({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  // Runs once for a given dispatch, not after each render.
  useEffect(() => {
    dispatch(FetchCaseManagerAudit({ offset: 0 }));
  }, [dispatch]);
  return (
    <SystemAuditTrail
      audits={store.get("vornalixAdmin").get("caseAudits")}
      load={loadOf(store, "deletionAudits")}
      searchedBy="Search by username , case ID"
      idName="Audit Log ID"
      showPayloadFields={["requestEmail", "reasonForDeletion"]}
      more={(search) => <ExportButton onClick={() => dispatch(DownloadCaseManagerAudit(search))} />}
      onFetch={(filter) => dispatch(FetchCaseManagerAudit(filter))}
    />
  );
}
