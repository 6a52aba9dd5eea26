/*
 * Lists a service's people under two sortable headings and remembers which one of them is
 * selected. The order comes from outside: a press on a heading dispatches ToggleSort, and the new
 * sort and order come back as props. The selection is local state, set by the rows through
 * onSelect, and only the selected row is given UserControls. Much of the care here goes into
 * letting the memoised rows skip a render.
 */
import type { List, MapOf } from "immutable";
import { memo, type ReactElement, useMemo, useState } from "react";
import { ResponsiveTable } from "../../../common/components/lists/ResponsiveTable";
import { SortHeading } from "../../../common/components/lists/SortHeading";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ServiceActions } from "../../actions/ServiceActions";
import type { UserColumn } from "../../actions/ServiceActions/people";
import { departmentOf } from "../../utils/managedService";
import type { ServiceUser } from "./serviceUser";
import { sortUsers } from "./sortUsers";
import { UserControls } from "./UserControls";
import { UserRow } from "./UserRow";
import classes from "./UsersTable.module.css";

/**
 * The sortKey goes into ToggleSort, to tell which of the two lists, specialists or administrators,
 * the pressed heading belongs to.
 */
export type Sorting = { sort: UserColumn; order: "asc" | "desc"; sortKey: "specialist" | "admin" };

type UsersTableProps = Sorting & {
  users: List<ServiceUser>;
  service: Persistent<ServiceRecord>;
  me: MapOf<UserState>;
  enableRoleSettings?: boolean;
  isSpecialist?: boolean;
  showDepartments?: boolean;
  dispatch: Dispatch;
};

/** A `memo`: there may be hundreds of them, and most actions of the page change none. */
export const UsersTable = memo(function UsersTable(props: UsersTableProps): ReactElement {
  const { users, service, me, sort, order, sortKey, enableRoleSettings, isSpecialist, showDepartments, dispatch } =
    props;
  // The id is kept and not the record, so the selection outlasts an update that replaces the
  // record. When the id is no longer among the users it is cleared during the render itself; React
  // then renders again at once, and the check for null keeps that from looping.
  const [selectedId, setSelectedId] = useState<Id | null>(null);
  // Selecting a row renders the table too, but does not sort again: only another list, column or
  // direction does.
  const sorted = useMemo(() => sortUsers(users, sort, order), [users, sort, order]);
  // Whoever comes back later has to be chosen anew.
  if (selectedId !== null && !users.some((user) => user.get("id") === selectedId)) setSelectedId(null);

  const canWrite = Boolean(service.get("canWrite"));
  // Only the column in use gets a direction. Sorted by surname ascending, "Name" receives "asc"
  // and "Job Title" receives false.
  const heading = (column: UserColumn, text: string): ReactElement => (
    <SortHeading
      text={text}
      order={sort === column && order}
      onClick={() => dispatch(ServiceActions.Actions.ToggleSort({ key: sortKey, column }))}
    />
  );
  return (
    <ResponsiveTable className={classes.table}>
      <thead>
        <tr>
          <th className={classes.avatar}>
            <span className="visually-hidden">Picture</span>
          </th>
          {heading("surname", "Name")}
          {heading("introduction", "Job Title")}
        </tr>
      </thead>
      <tbody>
        {sorted.map((user) => {
          // While nothing is selected this compares with null, so no row matches.
          const isSelected = user.get("id") === selectedId;
          // The row's memo depends on what is passed here. The department is spread into single
          // fields, which are compared by value, setSelectedId is the same function in every
          // render, and rows that are not selected get undefined for controls.
          return (
            <UserRow
              key={user.get("username")}
              user={user}
              {...departmentOf(service)}
              canWrite={canWrite}
              isSpecialist={isSpecialist}
              showDepartments={showDepartments}
              isSelected={isSelected}
              onSelect={setSelectedId}
              dispatch={dispatch}
              controls={
                isSelected && canWrite ? (
                  <UserControls
                    user={user}
                    service={service}
                    me={me}
                    enableRoleSettings={enableRoleSettings}
                    isSpecialist={isSpecialist}
                    dispatch={dispatch}
                  />
                ) : undefined
              }
            />
          );
        })}
      </tbody>
    </ResponsiveTable>
  );
});
