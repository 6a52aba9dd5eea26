/*
 * Builds the columns of the table of a practice's people and their rights. Each cell reads its
 * user from the row and, where something can be changed, dispatches an action for that one person.
 * No cell keeps state, so a tick or title changes only when the table is drawn with a new user.
 * The right to write, passed in with the place, decides whether the controls work or only plain
 * text is shown.
 */
import type { ReactElement, ReactNode } from "react";
import { changeJobTitle, type NewTitle } from "../../../common/actions/people/jobTitle";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { MenuButton } from "../../../common/components/controls/MenuButton";
import { TextLink } from "../../../common/components/controls/TextLink";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import type { Id } from "../../../common/records/people/UserRecord";
import { classNames } from "../../../common/utils/screen/styled";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import { PracticeActions } from "../../actions/PracticeActions";
import { getPermissionLevel, getPermissionLevelArray, LEVEL_CHOICES } from "../../utils/permissionLevels";
import type { PracticeUser } from "../../utils/userStatus";
import { changeLevel } from "./changeLevel";
import classes from "./PracticePermissionsContainer.module.css";

const { UpdateAdminJobTitle, UpdateDoctorJobTitle, UpdatePracticeUserCanCreateDoctorCase, UpdatePracticeUserReminder } =
  PracticeActions.Actions;

/**
 * What the cells need besides the user; it is spread into those cells that are components.
 */
type Place = { practiceId: Id; canWrite: boolean; dispatch: Dispatch };

/** For the practice's people; of those who have left only the name is shown. */
export function columnsFor(place: Place): Column<PracticeUser>[] {
  const { practiceId, canWrite, dispatch } = place;
  // Wraps each column except the name.
  const column = (title: string, cell: (user: PracticeUser) => ReactNode): Column<PracticeUser> => ({
    title,
    // The check comes before the cell is built, so a person who has left gets no box, link or menu
    // that could still change something.
    cell: (user) => (user.get("removed") ? "-" : cell(user)),
  });
  /** For people of one level alone. */
  const tickColumn = (
    title: string,
    flag: "newUserAddedReminder" | "userLockedAddedReminder" | "canCreateDoctorCase",
    level: "isManager" | "canManageDraftCases",
    turned: (user: PracticeUser) => DeferredAction<unknown>,
  ): Column<PracticeUser> =>
    column(title, (user) => (
      <Checkbox
        aria-label={title}
        disabled={!canWrite || !user.get(level)}
        checked={Boolean(user.get(flag))}
        onChange={() => dispatch(turned(user))}
      />
    ));
  // Both flags go with each change, so the one that was not clicked has to be sent as it stands.
  // With "added" on and "locked" off, clicking "locked" first copies true and false, and the
  // caller then overrides the second with true. A missing flag is sent as false.
  const reminders = (user: PracticeUser) => ({
    id: user.get("id"),
    practiceId,
    newUserAddedReminder: Boolean(user.get("newUserAddedReminder")),
    userLockedAddedReminder: Boolean(user.get("userLockedAddedReminder")),
  });

  // The name column bypasses column(), as it is the one that still shows people who have left. The
  // columns built with tick() only report rights, and patient details are ticked if any one of
  // four flags is set.
  return [
    { title: "Name", cell: (user) => <Name user={user} /> },
    column("Job title", (user) => <JobTitle {...place} user={user} />),
    column("Permission level", (user) => <Levels {...place} user={user} />),
    column("Can create cases", (user) => tick(user.get("isDoctor"))),
    column("Can see patient details", (user) =>
      tick(user.get("isDoctor") || user.get("canManageDraftCases") || user.get("canReadPid") || user.get("canWrite")),
    ),
    column("Can see practice analytics", (user) => tick(user.get("canReport"))),
    column("Can manage users", (user) => tick(user.get("canWrite"))),
    tickColumn("Notify when a new user is added", "newUserAddedReminder", "isManager", (user) =>
      UpdatePracticeUserReminder({ ...reminders(user), newUserAddedReminder: !user.get("newUserAddedReminder") }),
    ),
    tickColumn("Notify when a user is locked out", "userLockedAddedReminder", "isManager", (user) =>
      UpdatePracticeUserReminder({ ...reminders(user), userLockedAddedReminder: !user.get("userLockedAddedReminder") }),
    ),
    tickColumn("Can send cases for clinicians", "canCreateDoctorCase", "canManageDraftCases", (user) =>
      UpdatePracticeUserCanCreateDoctorCase({
        id: user.get("id"),
        practiceId,
        createDoctorCase: !user.get("canCreateDoctorCase"),
      }),
    ),
  ];
}

/**
 * A flag that is missing looks the same as one that is false. The icon has no text, so its label
 * says "Yes" to screen readers.
 */
const tick = (isSo: boolean | undefined): ReactNode =>
  isSo ? <i className={`fa fa-check-circle ${classes.tick}`} role="img" aria-label="Yes" /> : "-";

/**
 * For a person who has left, only the styling differs.
 */
function Name({ user }: { user: PracticeUser }): ReactElement {
  return (
    <div className={classNames(classes.person, user.get("removed") && classes.removed)}>
      <DoctorAvatar user={user} middle disabledFeature hideOverlay />
      <div>
        {user.get("fullname")}
        <div className={classes.address}>{user.get("email")}</div>
      </div>
    </div>
  );
}

type CellProps = Place & { user: PracticeUser };

function JobTitle({ user, canWrite, dispatch }: CellProps): ReactElement {
  // A missing title becomes an empty text, which is also what the dialog for changing it starts
  // from.
  const [id, title] = [user.get("id"), user.get("introduction") ?? ""];
  // A clinician has a title in each practice, everybody else the one in their profile.
  const save = (change: NewTitle) =>
    user.get("isDoctor")
      ? UpdateDoctorJobTitle({ doctorId: id, ...change })
      : UpdateAdminJobTitle({ userId: id, ...change });
  // Readers without the right to write get the title as plain text, with nothing to click.
  if (!canWrite) return <span>{title}</span>;
  return (
    <TextLink title="Change job title" onClick={() => changeJobTitle({ dispatch }, title, save)}>
      {title} <i className="fa fa-edit" aria-hidden="true" />
    </TextLink>
  );
}

function Levels({ user, practiceId, canWrite, dispatch }: CellProps): ReactElement {
  // Returns before the menu is built, so changeLevel cannot be reached without the right to write.
  if (!canWrite) return <span>{getPermissionLevel(user)}</span>;
  // Holds all of the person's levels, since somebody may have several, and decides which entries
  // of the menu are ticked.
  const levels = getPermissionLevelArray(user);
  const items = LEVEL_CHOICES.map((level) => ({
    key: level,
    label: level,
    icon: <i className={`fa ${levels.includes(level) ? "fa-check-square-o" : "fa-square-o"}`} aria-hidden="true" />,
    // The same click gives a level or takes it: changeLevel compares it with the levels of this
    // user. If "Admin" is the only one, clicking it brings an alert and sends nothing. The promise
    // is not awaited, as the menu has nothing to do afterwards.
    onClick: () => void changeLevel(dispatch, practiceId, user, level),
  }));
  return (
    <MenuButton items={items}>
      <TextLink title="Change permission level">
        {getPermissionLevel(user)} <i className="fa fa-caret-down" aria-hidden="true" />
      </TextLink>
    </MenuButton>
  );
}
