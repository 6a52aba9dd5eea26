/*
 * Draws one person in a table of a service's people, with a second row for the controls when there
 * are any. The row keeps no state of its own: a press reports the person's id through onSelect,
 * and the parent answers with isSelected and controls. Editing the profile and changing the job
 * title go out through dispatch, and canWrite decides whether their buttons are there at all.
 * IconButton and Departments are small helpers that only this row uses.
 */
import { memo, type ReactElement, type ReactNode } from "react";
import { changeJobTitle, type NewTitle } from "../../../common/actions/people/jobTitle";
import { UserAdminActions } from "../../../common/actions/UserAdminActions";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { Id } from "../../../common/records/people/UserRecord";
import { rowPresses } from "../../../common/utils/screen/rowPresses";
import { classNames } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { byName } from "../../../common/utils/texts/byName";
import { copyWithNotice } from "../../../common/utils/texts/copyWithNotice";
import { ServiceActions } from "../../actions/ServiceActions";
import type { Department } from "../../utils/managedService";
import { AccountLabels } from "./AccountLabels";
import type { ServiceUser } from "./serviceUser";
import classes from "./UsersTable.module.css";

const { UpdateAdminJobTitle, UpdateSpecialistJobTitle } = ServiceActions.Actions;

/**
 * The fields of Department are not read here by name. They reach AccountLabels because the row
 * passes its whole props on.
 */
type UserRowProps = Department & {
  user: ServiceUser;
  /** The signed-in user may change people. */
  canWrite: boolean;
  isSpecialist?: boolean;
  showDepartments?: boolean;
  isSelected: boolean;
  onSelect: (id: Id) => void;
  /** In a row of their own under the selected one. */
  controls?: ReactNode;
  dispatch: Dispatch;
};

/**
 * With memo the row is drawn again only when one of its props is a different value, so the parent
 * should pass an onSelect that keeps its identity. The controls are a new element whenever the
 * parent renders, so the selected row is drawn along with it.
 */
export const UserRow = memo(function UserRow(props: UserRowProps): ReactElement {
  const { user, canWrite, isSpecialist = false, showDepartments, isSelected, onSelect, controls, dispatch } = props;
  const select = (): void => onSelect(user.get("id"));
  // A click selects the row for everybody, but the key handler and the tab stop are added only
  // with canWrite: without it, selecting brings up no controls in UsersTable.
  const { onClick, onKeyDown } = rowPresses(select);
  const edit = (): void => {
    dispatch(UserAdminActions.Actions.EditUserProfile(user));
  };
  // Only the choice of action is made here. The asking is left to changeJobTitle, which calls save
  // with the change, and the person's id is added to that.
  const changeTitle = (): void => {
    const id = user.get("id");
    // A specialist has a title for each service, everybody else the one in their profile.
    const save = (change: NewTitle) =>
      isSpecialist
        ? UpdateSpecialistJobTitle({ specialistId: id, ...change })
        : UpdateAdminJobTitle({ userId: id, ...change });
    void changeJobTitle({ dispatch }, user.get("introduction") ?? "", save);
  };
  const copyAddress = (): void => {
    void copyWithNotice(user.get("username"), "The e-mail address is copied to the clipboard");
  };
  // Two table rows can only be returned together in a fragment. The first has three cells, and the
  // second matches it with one empty cell and one that spans two.
  return (
    <>
      <tr
        className={classNames(isSelected && "selected")}
        aria-current={isSelected || undefined}
        onClick={onClick}
        {...(canWrite && { tabIndex: 0, onKeyDown })}
      >
        <td className={classes.avatar}>
          <DoctorAvatar
            user={user}
            isServiceAdmin={user.get("isServiceAdmin")}
            hideOverlay
            onClick={canWrite ? edit : undefined}
          />
        </td>
        <th scope="row">
          <span className={classes.name}>{user.get("fullname")}</span>
          {/* The picture does the same for the keyboard. */}
          {canWrite && <IconButton title="Edit profile" glyph="fa-edit" tabIndex={-1} onClick={edit} />}
          <div className={classes.address}>
            {user.get("username")}
            <IconButton title="Copy e-mail address" glyph="fa-copy" onClick={copyAddress} />
          </div>
          <AccountLabels {...props} />
        </th>
        <td className={classes.jobTitle}>
          <div className={classes.title}>
            {user.get("introduction") || "Administrator"}
            {canWrite && <IconButton title="Change job title" glyph="fa-edit" onClick={changeTitle} />}
          </div>
          {showDepartments && <Departments user={user} />}
        </td>
      </tr>
      {controls && (
        <tr className="buttons">
          <td />
          <td colSpan={2}>{controls}</td>
        </tr>
      )}
    </>
  );
});

/**
 * The title is both the tooltip and the accessible name, since the glyph itself is hidden from
 * screen readers.
 */
type IconButtonProps = { title: string; glyph: string; tabIndex?: number; onClick: () => void };

/** The browser's own: hundreds of the toolkit's would keep the page busy. */
function IconButton({ title, glyph, ...attributes }: IconButtonProps): ReactElement {
  // The rest of the props, tabIndex and onClick, go straight to the button. The explicit type
  // keeps it from submitting a form that it might stand in.
  return (
    <button {...attributes} type="button" className={classes.icon} title={title} aria-label={title}>
      <i className={`fa ${glyph}`} aria-hidden="true" />
    </button>
  );
}

function Departments({ user }: { user: ServiceUser }): ReactElement {
  // Somebody without departments gets an empty list. The names are copied into an array below,
  // because an array's sort works in place, and each serves as a key, so one person's department
  // names have to differ.
  const names = (user.get("departments") ?? []).map((department) => ({ name: department.get("name") }));
  return (
    <div className={classes.departments}>
      {[...names].sort(byName).map(({ name }) => (
        <span key={name}>{name}</span>
      ))}
    </div>
  );
}
