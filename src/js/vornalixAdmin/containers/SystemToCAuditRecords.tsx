import { type ReactElement, useEffect } from "react";
import { ToCIntegrationActions } from "../../common/actions/ToCIntegrationActions";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { last30Days } from "../../common/utils/times/periods";
import { ExportButton } from "../../service/components/ExportButton";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AdminPageState } from "../store";
import { SystemAuditTrail } from "./SystemAuditTrail";

const { FetchSystemTocAuditRecord } = ToCIntegrationActions.Actions;
const { ResendMeshMessage } = VornalixAdminActions.Actions;

const PAGE_SIZE = 10;

/** The reports that went to practices over MESH. */
export function SystemToCAuditRecords({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  useEffect(() => {
    const { start: from, end: to } = last30Days;
    dispatch(FetchSystemTocAuditRecord({ offset: 0, max: PAGE_SIZE, from, to, searchKey: "" }));
  }, [dispatch]);
  return (
    <SystemAuditTrail
      audits={store.get("ToCIntegrationConfig").get("audits")}
      load={loadOf(store, "tocAudits")}
      searchedBy="Search by username, email, or event keywords"
      usualPeriod={last30Days}
      hiddenCase
      more={() => <ExportButton />}
      onPress={(id) => dispatch(ResendMeshMessage({ id }))}
      onFetch={(filter) => dispatch(FetchSystemTocAuditRecord({ max: PAGE_SIZE, ...filter }))}
    />
  );
}
