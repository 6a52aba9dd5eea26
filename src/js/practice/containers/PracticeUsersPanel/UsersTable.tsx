/*
 * Shows people as rows that open a profile when pressed, in the order in which they arrive. When
 * nobody is selected, an effect selects the first person who has not left, so that a profile is
 * open without a press. The heading dispatches a change of order instead of sorting here, and a
 * locked account's status becomes a button for those who may write. What the rows share travels
 * from the table to each row, and from there to its status.
 */
import type { List } from "immutable";
import { type ReactElement, useEffect } from "react";
import { QuestionButton } from "../../../common/components/controls/QuestionButton";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { ResponsiveTable } from "../../../common/components/lists/ResponsiveTable";
import { SortHeading } from "../../../common/components/lists/SortHeading";
import type { Id } from "../../../common/records/people/UserRecord";
import { rowPresses } from "../../../common/utils/screen/rowPresses";
import { classNames } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { PracticeActions } from "../../actions/PracticeActions";
import { AccountStatus, accountStatus } from "../../components/AccountStatus";
import { getPermissionLevel } from "../../utils/permissionLevels";
import type { PracticeUser } from "../../utils/userStatus";
import classes from "./UsersTable.module.css";

const { SelectUser, ToggleSort, UnlockUserAccount } = PracticeActions.Actions;

type RowProps = {
  practiceId: Id;
  canWrite: boolean;
  onSelect: (user: PracticeUser) => void;
  dispatch: Dispatch;
};

type UsersTableProps = RowProps & {
  users: List<PracticeUser>;
  order: "asc" | "desc";
  selectedId: Id | "deleted" | null;
};

/**
 * `row` gathers the practice, the write permission, `onSelect` and `dispatch`, which are passed on
 * to each row unchanged.
 */
export function UsersTable({ users, order, selectedId, ...row }: UsersTableProps): ReactElement {
  const { dispatch } = row;
  // Somebody's profile is open as soon as there is one.
  const first = selectedId === null ? users.find((user) => !user.get("removed")) : undefined;
  // Dispatching has to wait for the effect, as a render must not change the store. Once an id is
  // selected, `first` is undefined and nothing more is sent. "deleted" is not null either, so it
  // does not cause a new choice, and neither does an empty list.
  useEffect(() => {
    if (first) dispatch(SelectUser(first));
  }, [first, dispatch]);

  return (
    <ResponsiveTable className={classes.table}>
      <thead>
        <tr>
          <th className={classes.avatar}>
            <span className="visually-hidden">Picture</span>
          </th>
          <SortHeading text="Name" order={order} onClick={() => dispatch(ToggleSort({ key: "users" }))} />
          <th>Permission Level</th>
          <th>Status</th>
        </tr>
      </thead>
      <tbody>
        {users.map((user) => (
          <UserRow key={user.get("id")} {...row} user={user} isSelected={user.get("id") === selectedId} />
        ))}
      </tbody>
    </ResponsiveTable>
  );
}

function UserRow({ user, isSelected, ...row }: RowProps & { user: PracticeUser; isSelected: boolean }) {
  // Whoever has left has no profile here; the one that is open stays.
  const presses = !user.get("removed") && { tabIndex: 0, ...rowPresses(() => row.onSelect(user)) };
  return (
    <tr
      className={classNames(isSelected && "selected", user.get("removed") && classes.removed)}
      aria-current={isSelected || undefined}
      {...presses}
    >
      <td className={classes.avatar}>
        <DoctorAvatar user={user} disabledFeature hideOverlay />
      </td>
      <th scope="row">
        <div className={classes.name}>{user.get("fullname")}</div>
        <div>{user.get("introduction")}</div>
        <div className={classes.address}>{user.get("email")}</div>
      </th>
      <td>{getPermissionLevel(user)}</td>
      <td>
        <Status {...row} user={user} />
      </td>
    </tr>
  );
}

function Status({ user, practiceId, canWrite, dispatch }: RowProps & { user: PracticeUser }): ReactElement {
  const status = <AccountStatus user={user} />;
  // The plain status is shown unless both conditions hold: the user may write and the account is
  // locked. Otherwise the same status becomes the face of a button that asks before it unlocks.
  if (!canWrite || accountStatus(user) !== "locked") return status;
  return (
    <QuestionButton
      type="text"
      className={classes.unlock}
      placement="topRight"
      question="Are you sure you want to unlock this user account?"
      onConfirm={() => dispatch(UnlockUserAccount({ practiceId, userId: user.get("id") }))}
    >
      {status}
    </QuestionButton>
  );
}
