import type { ReactElement } from "react";
import { ManagerGrid } from "../../common/components/AdminComponents";
import { ServiceHeadingRow } from "../../common/components/ServiceHeadingRow";
import { VornalixTabs } from "../../common/components/VornalixTabs";
import type { StoreProps } from "../../common/immutable-store";
import type { ServicePageState } from "../store";
import { ServiceUsersManager } from "./ServiceUsersManager";

/** The administration of a service: its people, and in time the requests to delete cases and what was done by whom. */
export function ServiceManager({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const service = store.get("service").get("selected");
  if (!service) return null;
  return (
    <VornalixTabs
      items={[
        {
          key: "user_management",
          label: "User management",
          children: (
            <ManagerGrid>
              <ServiceHeadingRow service={service} user={store.get("user")} dispatch={dispatch} />
              <ServiceUsersManager store={store} dispatch={dispatch} />
            </ManagerGrid>
          ),
        },
        { key: "deleteRequest", label: "Delete request", children: null },
        { key: "audit_trail", label: "Audit trail", children: null },
      ]}
    />
  );
}
