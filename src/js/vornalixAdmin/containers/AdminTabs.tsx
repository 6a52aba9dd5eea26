/*
 * Shows the admin page as a strip of tabs, limited to those the user's rights allow. A table ties
 * a key, label and component to the rights that open it, and AdminTabs filters that table against
 * the user in the store. The components are wrapped so that their modules are imported on demand,
 * and they receive the same store and dispatch.
 */
import { type ComponentType, type ReactElement, useState } from "react";
import { Tabs } from "../../common/components/frame/Tabs";
import { laterPanel } from "../../common/components/lists/laterPanel";
import type { StoreProps } from "../../common/immutable-store";
import type { AdminPageState } from "../store";

type Tab = ComponentType<StoreProps<AdminPageState>>;

/** Few people open more than one or two of them. */
const whenChosen = (fetchTab: () => Promise<Tab>): Tab => laterPanel(fetchTab, { ahead: false });

/**
 * The modules export their component by name, so the loader picks it out of the imported module.
 */
const DeleteCaseTab = whenChosen(async () => (await import("./DeleteCaseTab")).DeleteCaseTab);
const FindCasePanel = whenChosen(async () => (await import("./FindCasePanel")).FindCasePanel);
const HospitalsTab = whenChosen(async () => (await import("../../hospitals/containers/HospitalsTab")).HospitalsTab);
const PracticesTab = whenChosen(async () => (await import("../../practices/containers/PracticesTab")).PracticesTab);
const ReportsComponent = whenChosen(async () => (await import("./ReportsComponent")).ReportsComponent);
const TiEIntegrationAdminContainer = whenChosen(
  async () => (await import("./TiEIntegrationAdminContainer")).TiEIntegrationAdminContainer,
);
const ToCIntegrationTab = whenChosen(async () => (await import("./ToCIntegrationTab")).ToCIntegrationTab);
const UserManagementComponent = whenChosen(
  async () => (await import("../../users/containers/UserManagementComponent")).UserManagementComponent,
);

/**
 * The order here is the order in the strip. A new tab needs only an entry, since TabKey is derived
 * from the keys; "as const" keeps those as literal types.
 */
const TABS = [
  {
    key: "practices",
    label: "Practices",
    Tab: PracticesTab,
    rights: ["canManageSystemPractices", "canAdministerSystem"],
  },
  {
    key: "hospitals",
    label: "Hospitals",
    Tab: HospitalsTab,
    rights: ["canManageSystemPractices", "canAdministerSystem"],
  },
  {
    key: "users",
    label: "Users",
    Tab: UserManagementComponent,
    rights: ["canManageSystemUsers", "canAdministerSystem"],
  },
  {
    key: "tie_integration",
    label: "TiE Integration",
    Tab: TiEIntegrationAdminContainer,
    rights: ["canAdministerSystem"],
  },
  { key: "toc_integration", label: "Integration", Tab: ToCIntegrationTab, rights: ["canAdministerSystem"] },
  { key: "reports", label: "Reports", Tab: ReportsComponent, rights: ["canManageReportConfig"] },
  { key: "find_case", label: "Find a case", Tab: FindCasePanel, rights: ["canAdministerSystem"] },
  { key: "manager_case", label: "Delete Case", Tab: DeleteCaseTab, rights: ["canDeleteCase"] },
] as const;

type TabKey = (typeof TABS)[number]["key"];

/** One for each area that the user's rights open. */
export function AdminTabs({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  // Chosen whatever the rights are. For a user without the users tab this key matches no item, so
  // no tab is selected until one is clicked.
  const [shown, setShown] = useState<TabKey>("users");
  const user = store.get("user");
  // One matching right is enough: with canManageSystemPractices alone, Practices and Hospitals
  // remain, and with canDeleteCase only Delete Case.
  const items = TABS.filter(({ rights }) => rights.some((right) => user.get(right))).map(({ key, label, Tab }) => ({
    key,
    label,
    keeps: true,
    children: <Tab store={store} dispatch={dispatch} />,
  }));
  return <Tabs type="strip" items={items} shown={shown} onChange={setShown} />;
}
