/*
 * Puts together the panel for one user: the account form with its buttons and, for a stored user,
 * the tables of roles. The user and the editing flag come from the store, and typing, saving and
 * cancelling go back to it as actions. Roles are kept apart from the form and are not part of what
 * Save submits. A new user has a null id, and neither labels nor roles are shown until there is
 * one.
 */
import { Button } from "antd";
import { type FormEvent, memo, type ReactElement, useLayoutEffect, useRef } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { OrganisationTreeNode } from "../../../common/records/administration/OrganisationTree";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { UserManagementActions } from "../../actions/UserManagementActions";
import type { EditedUser } from "../../reducers/userManagement";
import { UNSAVED_USER } from "../../utils/unsavedUser";
import { AccountLabels } from "./AccountLabels";
import { AdministrativeRoleTable } from "./AdministrativeRoleTable";
import { ClinicalRoleTable } from "./ClinicalRoleTable";
import { UserFields } from "./UserFields";
import classes from "./UserPanel.module.css";

const { CancelEditingUser, EditingUser, SaveUser, SelectUser } = UserManagementActions.Actions;

type UserPanelProps = {
  user: EditedUser;
  editing: boolean;
  /** All that exist, for the pickers. */
  ccgs: OrganisationTreeNode[];
  dispatch: Dispatch;
};

/** One user's account, roles and rights. */
export const UserPanel = memo(function UserPanel({ user, editing, ccgs, dispatch }: UserPanelProps): ReactElement {
  const id = user.get("id");
  // Enables Save and announces unsaved work; the store sets the flag with the first typed
  // character and clears it on saving.
  const isChanged = editing && Boolean(user.get("changed"));

  /** What was typed must not stand there as if it were stored: the record is fetched anew before the fields close. */
  async function cancel(): Promise<void> {
    // A new user has no record to fetch, so the fields close at once, and the store then drops a
    // user without an id. For a stored one, a failed fetch ends here: the fields stay open with
    // what was typed.
    if (id === null || (await dispatch(SelectUser({ id })))) await dispatch(CancelEditingUser());
  }
  const loss = `The details of ${user.get("fullname") ?? "the new user"} have not been saved.`;
  // With nothing changed, false is passed instead of a loss, so there is nothing to ask about.
  useUnsavedWork(cancel, isChanged && { name: UNSAVED_USER, loss });

  // The button that was pressed has gone, and the focus with it.
  const buttons = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: The buttons are others while the user is edited.
  useLayoutEffect(() => {
    // When a focused element is removed, the browser falls back to the body. Any other active
    // element means that the user is somewhere else, and the focus must not be taken away.
    if (document.activeElement !== document.body) return;
    // The first enabled button is Edit or, right after editing begins, Cancel, since Save is
    // disabled until something changes.
    buttons.current?.querySelector<HTMLElement>("button:enabled")?.focus({ preventScroll: true });
  }, [editing]);

  function save(event: FormEvent): void {
    // The form is noValidate, so the browser doesn't check it on submit; saving depends on this
    // check. The action carries no data, because the typed values are in the store already.
    if (handleFormValidation(event)) dispatch(SaveUser());
  }
  return (
    <DashboardPanel title="User Detail" collapsible>
      <form noValidate onSubmit={save}>
        <div className={classes.person}>
          <DoctorAvatar user={user} caption={user.get("fullname")} showJobTitle hideOverlay />
          <div ref={buttons} className={classes.buttons}>
            {editing ? (
              <>
                <Button
                  type="primary"
                  htmlType="submit"
                  disabled={!isChanged}
                  icon={<i className="fa fa-save" aria-hidden="true" />}
                >
                  Save
                </Button>
                <Button danger icon={<i className="fa fa-warning" aria-hidden="true" />} onClick={cancel}>
                  Cancel
                </Button>
              </>
            ) : (
              <Button
                key="edit"
                type="primary"
                icon={<i className="fa fa-edit" aria-hidden="true" />}
                onClick={() => dispatch(EditingUser())}
              >
                Edit
              </Button>
            )}
          </div>
        </div>
        {id !== null && <AccountLabels id={id} user={user} dispatch={dispatch} />}
        <UserFields user={user} editing={editing} dispatch={dispatch} />
      </form>
      {id !== null && <Roles key={id} user={user} ccgs={ccgs} dispatch={dispatch} />}
    </DashboardPanel>
  );
});

/** Another user's are made anew: what was chosen for one must not be granted to the next. */
function Roles({ user, ccgs, dispatch }: Omit<UserPanelProps, "editing">): ReactElement {
  // Both clinical tables are the same component: kind tells them apart, and each gets its own
  // organisations and the roles held in them.
  const common = { ccgs, dispatch };
  return (
    <>
      <h3 className={classes.heading}>Clinical Roles</h3>
      <ClinicalRoleTable
        {...common}
        kind="practices"
        organisations={user.get("practices")}
        roles={user.get("practiceRoles")}
      />
      <ClinicalRoleTable
        {...common}
        kind="services"
        organisations={user.get("departments")}
        roles={user.get("specialistRoles")}
      />
      <h3 className={classes.heading}>Administrative Roles</h3>
      <AdministrativeRoleTable {...common} permissions={user.get("permissions")} />
    </>
  );
}
