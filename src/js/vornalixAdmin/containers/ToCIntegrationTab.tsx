/*
 * Offers the settings of the integration and the audit of its messages as two tabs over the same
 * store and dispatch. Both tabs are marked with `keeps`, but only the audit also with `reopens`.
 * The tabs share nothing else here.
 */
import type { ReactElement } from "react";
import { VornalixTabs } from "../../common/components/frame/VornalixTabs";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../store";
import { SystemToCAuditRecords } from "./SystemToCAuditRecords";
import { ToCIntegrationComponent } from "./ToCIntegrationComponent";

/** Transfer of Care: reports that reach practices over MESH. */
export function ToCIntegrationTab(props: StoreProps<AdminPageState>): ReactElement {
  return (
    <VornalixTabs
      items={[
        { key: "settings", label: "Settings", keeps: true, children: <ToCIntegrationComponent {...props} /> },
        {
          key: "audit",
          label: "Message Audit",
          keeps: true,
          reopens: true,
          children: <SystemToCAuditRecords {...props} />,
        },
      ]}
    />
  );
}
