/*
 * Puts together the search for users in the selected organisation: the way to it, the keyword
 * field, the table of results and the editor of the selected user. All of them read from the one
 * `state` and write back by dispatching, so the table and the editor meet in `selectedUser`.
 * Typing just stores the keyword; the search starts with `onSearch`, from offset 0, because an
 * offset into the former results means nothing for a new keyword.
 */
import { Breadcrumb } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import { SearchField } from "../../../common/components/lists/SearchField";
import type { Load } from "../../../common/reducers/loads";
import { useReveal } from "../../../common/utils/screen/useReveal";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { UserManagementActions } from "../../actions/UserManagementActions";
import type { OrganisationRoot, SelectedOrganisation, UserManagementState } from "../../reducers/userManagement";
import { UserPanel } from "../UserPanel";
import classes from "./SearchPanel.module.css";
import { UsersTable } from "./UsersTable";

const { SearchUsers, SelectOrganisation, UpdateSearchKeyword } = UserManagementActions.Actions;

type SearchPanelProps = {
  state: MapOf<UserManagementState>;
  root: OrganisationRoot;
  selectedOrg: SelectedOrganisation;
  load: Load;
  dispatch: Dispatch;
};

/** The users of an organisation, and the one who is looked after. */
export function SearchPanel({ state, root, selectedOrg, load, dispatch }: SearchPanelProps): ReactElement {
  const user = state.get("selectedUser");
  // The ref is on a wrapper that is rendered even without a user, so there is an element to reveal
  // when the first user is opened.
  const [editor, revealEditor] = useReveal();
  // Each step of the path selects its organisation, which makes the breadcrumb a way back up.
  const way = selectedOrg.path.map(({ key, title }) => ({
    key,
    title: <TextLink onClick={() => dispatch(SelectOrganisation(key))}>{title}</TextLink>,
  }));
  return (
    <div className={classes.panel}>
      <Breadcrumb className={classes.way} items={[{ title: "Search in Vornalix" }, ...way]} />
      <SearchField
        aria-label="Search users"
        placeholder="Name, username, mailbox or phone number"
        value={state.get("searchKeyword")}
        onChange={(event) => dispatch(UpdateSearchKeyword(event.target.value))}
        onSearch={() => dispatch(SearchUsers({ offset: 0 }))}
      />
      <UsersTable
        result={state.get("result")}
        selectedId={user?.get("id")}
        load={load}
        onOpened={revealEditor}
        dispatch={dispatch}
      />
      <div ref={editor}>
        {user && <UserPanel user={user} editing={state.get("editing")} ccgs={root.children} dispatch={dispatch} />}
      </div>
    </div>
  );
}
