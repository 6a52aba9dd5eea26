import type { List } from "immutable";
import { memo, type ReactElement, useMemo } from "react";
import { DashboardPanel } from "../../../common/components/newVersion/DashboardPanel";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { FilteredPeople } from "../../components/FilteredPeople";
import { sortPeople } from "../../utils/sortPeople";
import { type PracticeUser, USER_STATUSES, type UserStatus } from "../../utils/userStatus";
import { AddUserButton } from "./AddUserButton";
import { UsersTable } from "./UsersTable";

type PracticeUsersPanelProps = {
  users: List<PracticeUser>;
  practiceId: Id;
  /** The signed-in user may change people. */
  canWrite: boolean;
  order: "asc" | "desc";
  /** Whose profile is open beside the list. */
  selectedId: Id | "deleted" | null;
  /** By a press. */
  onSelect: (user: PracticeUser) => void;
  dispatch: Dispatch;
};

const ALL_STATUSES = Object.keys(USER_STATUSES) as UserStatus[];

/** The practice's people, of whom one is looked at. A `memo`: most actions of the page change none of them. */
export const PracticeUsersPanel = memo(function PracticeUsersPanel(props: PracticeUsersPanelProps): ReactElement {
  const { users, order, ...table } = props;
  const sorted = useMemo(() => sortPeople(users, { order, ignoresCase: true }), [users, order]);
  return (
    <DashboardPanel
      title="All users"
      collapsible
      titleButton={table.canWrite && <AddUserButton dispatch={table.dispatch} />}
    >
      <FilteredPeople
        users={sorted}
        searchedBy="Search by user name, email"
        statuses={ALL_STATUSES}
        empty="No matching users in this GP practice"
      >
        {(rows) => <UsersTable {...table} users={rows} order={order} />}
      </FilteredPeople>
    </DashboardPanel>
  );
});
