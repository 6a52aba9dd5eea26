/*
 * Builds the tabs of a practice's administration and binds each panel to the same store, practice
 * and people. Apart from user management, which is imported directly, the panels are wrapped in
 * laterPanel with a dynamic import. The audit trail holds a second row of tabs inside its own.
 */
import type { List } from "immutable";
import type { ComponentProps } from "react";
import { VornalixTabs } from "../../../common/components/frame/VornalixTabs";
import { laterPanel } from "../../../common/components/lists/laterPanel";
import type { StoreProps } from "../../../common/immutable-store";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { PracticePageState } from "../../store";
import type { PracticeUser } from "../../utils/userStatus";
import { UserManagement } from "./UserManagement";

/**
 * These wrappers belong outside tabsOf, which runs on every render of its caller. Made inside it,
 * each would be a new component type every time, and React would discard the open panel's state.
 */
const PracticeAuditLogSettings = laterPanel(
  async () => (await import("../PracticeAuditLogSetting")).PracticeAuditLogSettings,
);
const PracticeDetailsPanel = laterPanel(async () => (await import("../PracticeDetailsPanel")).PracticeDetailsPanel);
const PracticePermissionsContainer = laterPanel(
  async () => (await import("../PracticePermissionsContainer")).PracticePermissionsContainer,
);
const PracticeManagerAudit = laterPanel(async () => (await import("../PracticeManagerAudit")).PracticeManagerAudit);
const PracticeManagerDeleteRequest = laterPanel(
  async () => (await import("../PracticeManagerDeleteRequest")).PracticeManagerDeleteRequest,
);
const PracticeManagerService = laterPanel(
  async () => (await import("../PracticeManagerService")).PracticeManagerService,
);

/**
 * The practice is required here, so the caller must deal with a missing selection before asking
 * for the tabs.
 */
type ManagerProps = StoreProps<PracticePageState> & {
  practice: Persistent<PracticeRecord>;
  /** Who works for it. */
  people: List<PracticeUser>;
};
/**
 * Taken from the component's own props, so the items can't drift from what it accepts.
 */
type Tabs = ComponentProps<typeof VornalixTabs>["items"];

/**
 * Most panels receive all the props, but the permissions get only what they need, with a missing
 * canWrite turned into false. Both the audit trail and the tabs within it set reopens, so pressing
 * either level reads the trail again, also when it is already open.
 */
export function tabsOf(props: ManagerProps): Tabs {
  return [
    { key: "userManagement", label: "User management", children: <UserManagement {...props} /> },
    {
      key: "permissions",
      label: "Permissions",
      children: (
        <PracticePermissionsContainer
          users={props.people}
          practiceId={props.practice.get("id")}
          canWrite={Boolean(props.practice.get("canWrite"))}
          dispatch={props.dispatch}
        />
      ),
    },
    { key: "practiceDetails", label: "Practice details", children: <PracticeDetailsPanel {...props} /> },
    { key: "availableServices", label: "Available services", children: <PracticeManagerService {...props} /> },
    {
      key: "AuditTrail",
      label: "Audit trail",
      reopens: true,
      children: (
        <VornalixTabs
          items={[
            { key: "analytics", label: "Analytics", reopens: true, children: <PracticeManagerAudit {...props} /> },
            {
              key: "configuration",
              label: "Configuration",
              reopens: true,
              children: <PracticeAuditLogSettings {...props} />,
            },
          ]}
        />
      ),
    },
    { key: "deleteRequest", label: "Delete request", children: <PracticeManagerDeleteRequest {...props} /> },
  ];
}
