/*
 * Lists one page of found users with their roles and state, and opens the editor for one of them
 * or for a new one. The page comes in as `result`; page buttons and retry dispatch a new search,
 * whose answer returns through the props. Adding and selecting share one path through `open`,
 * which asks about unsaved work before it changes the edited user and reports to the parent
 * afterwards. The state columns are derived from flags of the entry, without a request.
 */
import { Button, Empty } from "antd";
import { memo, type ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { Loaded } from "../../../common/components/lists/Loaded";
import { PageButtons } from "../../../common/components/lists/PagedTable/PageButtons";
import { ResponsiveTable } from "../../../common/components/lists/ResponsiveTable";
import type { OrganisationUserEntry, UserSearchPage } from "../../../common/records/administration/OrganisationUser";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import { UserManagementActions } from "../../actions/UserManagementActions";
import { StateLabel } from "../../components/StateLabel";
import { UNSAVED_USER } from "../../utils/unsavedUser";
import classes from "./SearchPanel.module.css";

const { CreatingUser, SearchUsers, SelectUser } = UserManagementActions.Actions;

/**
 * The keys are flags of a user entry, and their order here is the order in which the labels
 * appear.
 */
const ROLES = {
  isDoctor: "Practice Clinician",
  isSpecialist: "Service Specialist",
  isPracticeAdmin: "Practice Admin",
  isServiceAdmin: "Service Admin",
  isCcgAdmin: "CCG Admin",
  isSystemAdmin: "System Admin",
};

const MOST_PAGE_BUTTONS = 10;

type UsersTableProps = {
  result: Persistent<UserSearchPage> | null;
  selectedId?: Id | null;
  load: Load;
  /** The editor stands under the table. */
  onOpened: () => void;
  dispatch: Dispatch;
};

export const UsersTable = memo(function UsersTable(props: UsersTableProps): ReactElement {
  const { result, selectedId, load, onOpened, dispatch } = props;
  const { users, ...page } = plain<UserSearchPage>(result) ?? { users: [], count: 0, offset: 0, max: 0 };
  // Passes the offset alone; the keyword is not part of this call. Retry repeats the offset of the
  // page at hand.
  const search = (offset: number): unknown => dispatch(SearchUsers({ offset }));
  // The action is built at the press but dispatched after the question about unsaved work, so a
  // refusal leaves the edited user as it was. `onOpened` has to come last: the parent scrolls to
  // an editor that is rendered once the action has put a user into the store.
  async function open(action: DeferredAction<Promise<unknown>>): Promise<void> {
    if (!(await mayLeave(UNSAVED_USER))) return;
    await dispatch(action);
    onOpened();
  }
  return (
    <Loaded
      load={load}
      what="users"
      onRetry={() => search(page.offset)}
      isEmpty={page.count === 0}
      empty={<Empty image={Empty.PRESENTED_IMAGE_SIMPLE} description="No users matching the filter criteria" />}
    >
      <DashboardPanel
        title="Users"
        collapsible
        titleButtons={
          <Button type="link" onClick={() => open(CreatingUser())}>
            Add User
          </Button>
        }
      >
        <ResponsiveTable className={classes.table}>
          <thead>
            <tr>
              <th>ID</th>
              <th>Name</th>
              <th>Roles</th>
              <th>Onboarded</th>
              <th>Enabled</th>
            </tr>
          </thead>
          <tbody>
            {users.map((user) => (
              <tr key={user.id} className={user.id === selectedId ? "selected" : undefined}>
                <td>{user.id}</td>
                <td>
                  <TextLink onClick={() => open(SelectUser(user))}>{user.fullname}</TextLink>
                  <small>{user.username}</small>
                </td>
                <td>
                  <Roles user={user} />
                </td>
                <td>
                  <Onboarding user={user} />
                </td>
                <td>
                  <StateLabel tone={user.enabled ? "good" : "bad"}>{user.enabled ? "Enabled" : "Disabled"}</StateLabel>
                </td>
              </tr>
            ))}
          </tbody>
        </ResponsiveTable>
        <div className={classes.pages}>
          <PageButtons {...page} small mostNumbers={MOST_PAGE_BUTTONS} onFetchAtOffset={search} />
        </div>
      </DashboardPanel>
    </Loaded>
  );
});

function Roles({ user }: { user: OrganisationUserEntry }): ReactElement {
  // Filters the known roles rather than the user's own keys, so the order stays fixed: an entry
  // with `isSystemAdmin` and `isDoctor` gives "Practice Clinician", then "System Admin".
  const held = (Object.keys(ROLES) as (keyof typeof ROLES)[]).filter((role) => user[role]);
  // Roles are green when the user is both onboarded and enabled. For someone onboarded but
  // disabled they are still listed, in grey.
  const isAtWork = user.onboarded && user.enabled;
  return (
    <div className={classes.roles}>
      {held.map((role) => (
        <StateLabel key={role} tone={isAtWork ? "good" : undefined}>
          {ROLES[role]}
        </StateLabel>
      ))}
      {held.length === 0 && <StateLabel tone="bad">None assigned</StateLabel>}
    </div>
  );
}

/**
 * Being onboarded outranks an invitation date, which may still be set from before. Without either,
 * the label is grey.
 */
function Onboarding({ user }: { user: OrganisationUserEntry }): ReactElement {
  if (user.onboarded) return <StateLabel tone="good">Onboarded</StateLabel>;
  return user.lastInvitationDate ? (
    <StateLabel tone="pending">Invited</StateLabel>
  ) : (
    <StateLabel>Not invited</StateLabel>
  );
}
