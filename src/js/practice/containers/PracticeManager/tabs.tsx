import type { ComponentProps } from "react";
import { VornalixTabs } from "../../../common/components/VornalixTabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { PracticeRecord } from "../../../common/records/PracticeRecord";
import type { Persistent } from "../../../common/utils/persistent";
import type { PracticePageState } from "../../store";

type ManagerProps = StoreProps<PracticePageState> & { practice: Persistent<PracticeRecord> };
type Tabs = ComponentProps<typeof VornalixTabs>["items"];

/** The ones without a screen are still to come. */
export function tabsOf(_props: ManagerProps): Tabs {
  return [
    { key: "userManagement", label: "User management", children: null },
    { key: "permissions", label: "Permissions", children: null },
    { key: "practiceDetails", label: "Practice details", children: null },
    { key: "availableServices", label: "Available services", children: null },
    {
      key: "AuditTrail",
      label: "Audit trail",
      children: (
        <VornalixTabs
          items={[
            { key: "analytics", label: "Analytics", children: null },
            { key: "configuration", label: "Configuration", children: null },
          ]}
        />
      ),
    },
    { key: "deleteRequest", label: "Delete request", children: null },
  ];
}
