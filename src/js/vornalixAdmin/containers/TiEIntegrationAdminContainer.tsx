/*
 * Puts the integration settings and the audit trail on two tabs that share one store and dispatch.
 * Both tabs carry keeps, and the trail carries reopens as well; SystemManagerAudit fetches when it
 * mounts, so a fresh mount starts again at offset 0.
 */
import type { ReactElement } from "react";
import { VornalixTabs } from "../../common/components/frame/VornalixTabs";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../store";
import { SystemManagerAudit } from "./SystemManagerAudit";
import { TiEIntegrationComponent } from "./TiEIntegrationComponent";

/** How hospitals hear of their cases, and where it is read what happened in the system. */
export function TiEIntegrationAdminContainer(props: StoreProps<AdminPageState>): ReactElement {
  return (
    <VornalixTabs
      items={[
        { key: "tie_integration", label: "Integration", keeps: true, children: <TiEIntegrationComponent {...props} /> },
        {
          key: "audit_trail",
          label: "Audit Trail",
          keeps: true,
          reopens: true,
          children: <SystemManagerAudit {...props} />,
        },
      ]}
    />
  );
}
