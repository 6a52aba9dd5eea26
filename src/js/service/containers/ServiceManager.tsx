/*
 * Lays out the administration of the selected service as tabs, with the audit trail divided into
 * two inner tabs. The store and dispatch are passed on whole, so each panel picks its own part of
 * the state and does its own fetching. The trails are marked to be kept when another tab is opened
 * and to start anew when their own tab is pressed again; both levels carry the marks, since an
 * inner trail can't outlast the outer panel that holds it.
 */
import type { ReactElement } from "react";
import { ManagerGrid } from "../../common/components/frame/AdminComponents";
import { ServiceHeadingRow } from "../../common/components/frame/ServiceHeadingRow";
import { VornalixTabs } from "../../common/components/frame/VornalixTabs";
import { laterPanel } from "../../common/components/lists/laterPanel";
import type { StoreProps } from "../../common/immutable-store";
import type { ServicePageState } from "../store";
import { ServiceUsersManager } from "./ServiceUsersManager";

/**
 * Imported on demand, so the code of these panels doesn't burden the first load of the page. The
 * function hands over the named export, as the module has to be unpacked to get at the component.
 */
const ServiceConfigurationAudit = laterPanel(
  async () => (await import("./ServiceConfigurationAudit")).ServiceConfigurationAudit,
);
const ServiceManagerAudit = laterPanel(async () => (await import("./ServiceManagerAudit")).ServiceManagerAudit);
const ServiceManagerDeleteRequest = laterPanel(
  async () => (await import("./ServiceManagerDeleteRequest")).ServiceManagerDeleteRequest,
);

/** The administration of a service: its people, its requests to delete cases, and what was done by whom. */
export function ServiceManager(props: StoreProps<ServicePageState>): ReactElement | null {
  const { store, dispatch } = props;
  const service = store.get("service").get("selected");
  // The heading row needs a service, so nothing is drawn until one is selected.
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
              <ServiceUsersManager {...props} />
            </ManagerGrid>
          ),
        },
        { key: "deleteRequest", label: "Delete request", children: <ServiceManagerDeleteRequest {...props} /> },
        {
          key: "audit_trail",
          label: "Audit trail",
          keeps: true,
          reopens: true,
          children: (
            <VornalixTabs
              items={[
                {
                  key: "analytics",
                  label: "Analytics",
                  keeps: true,
                  reopens: true,
                  children: <ServiceManagerAudit {...props} />,
                },
                {
                  key: "configuration",
                  label: "Configuration",
                  keeps: true,
                  reopens: true,
                  children: <ServiceConfigurationAudit {...props} />,
                },
              ]}
            />
          ),
        },
      ]}
    />
  );
}
