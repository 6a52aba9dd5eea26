import type { ReactElement } from "react";
import { VornalixTabs } from "../../common/components/frame/VornalixTabs";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../store";
import { CaseManagerAudit } from "./CaseManagerAudit";
import { DeletedCasePanel } from "./DeletedCasePanel";
import { DeleteRequestManager } from "./DeleteRequestManager";

/** Where cases are deleted, and deleted ones found. Others add to each list: a press on its tab reads it anew. */
export function DeleteCaseTab(props: StoreProps<AdminPageState>): ReactElement {
  return (
    <VornalixTabs
      items={[
        { key: "deletedCases", label: "Deleted Cases", reopens: true, children: <DeletedCasePanel {...props} /> },
        { key: "deleteRequest", label: "Delete request", reopens: true, children: <DeleteRequestManager {...props} /> },
        { key: "audit_trail", label: "Audit trail", reopens: true, children: <CaseManagerAudit {...props} /> },
      ]}
    />
  );
}
