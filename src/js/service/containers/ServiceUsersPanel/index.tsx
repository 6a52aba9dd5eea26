import type { List } from "immutable";
import type { ReactElement, ReactNode } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { StoreProps } from "../../../common/immutable-store";
import type { ServicePageState } from "../../store";
import type { ServiceUser } from "./serviceUser";
import { type Sorting, UsersTable } from "./UsersTable";

type ServiceUsersPanelProps = StoreProps<ServicePageState> &
  Sorting & {
    users: List<ServiceUser>;
    title: string;
    titleButtons?: ReactNode;
    /** What each of them is. */
    itemDescription: string;
    /** Their roles in the service can be changed. */
    enableRoleSettings?: boolean;
    isSpecialist?: boolean;
    /** Also the other services that they work for. */
    showDepartments?: boolean;
  };

/** Some of the service's people, and what they may do there. */
export function ServiceUsersPanel(props: ServiceUsersPanelProps): ReactElement | null {
  const { store, users, title, titleButtons, itemDescription, ...table } = props;
  const service = store.get("service").get("selected");
  if (!service) return null;
  return (
    <DashboardPanel title={title} collapsible titleButtons={titleButtons}>
      {users.isEmpty() ? (
        <EmptyListNotice glyph="exclamation-circle">
          {["No", itemDescription, "in this service"].join("\u00a0")}
        </EmptyListNotice>
      ) : (
        <UsersTable {...table} users={users} service={service} me={store.get("user")} />
      )}
    </DashboardPanel>
  );
}
