/*
 * Builds the account menu of the header from the user's state and from the callbacks that the page
 * provides. An entry whose callback or condition is missing is left out, not disabled. The entries
 * are assembled in a fixed order, optionally led by the application's sections and by a block that
 * shows who is signed in, and are handed to a menu button that wraps whatever opens it. Choosing
 * an entry dispatches an action, calls back to the page or opens the help.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { AppId } from "../../../reducers/ui";
import type { UserState } from "../../../reducers/user";
import { openBrowser } from "../../../utils/detectBroswer";
import { later } from "../../../utils/pages/later";
import { isDesktop } from "../../../utils/screen/device";
import { APP_VERSION, HELP_ADDRESS } from "../../../utils/server/settings";
import { isAssistantDoctor } from "../../../utils/session/assistants";
import { canSwitchRole } from "../../../utils/session/canSwitchRole";
import type { Dispatch } from "../../../utils/store/buildActions";
import { MenuButton, type MenuButtonProps } from "../../controls/MenuButton";
import { type HeaderSection, sectionEntries } from "./sectionEntries";
import { Avatar, UserName } from "./UserCard";
import classes from "./UserMenu.module.css";

const { InitiateLoginToCareIdentity, PromptForOrganisation, ToggleTrainingMode } = UserActions.Actions;

export type UserMenuProps = {
  user: MapOf<UserState>;
  dispatch: Dispatch;
  appId?: AppId;
  onLogout: () => void;
  onShowProfile?: () => void;
  onShowPersonalSettings?: () => void;
};

/**
 * Comes through a dynamic import, so its label may appear a moment after the rest of the menu.
 */
const TrainingMode = later(async () => (await import("./TrainingMode")).TrainingMode);

type Entry = MenuButtonProps["items"][number];

/**
 * Made to be spread into a list: a falsy condition adds nothing, not even a gap. The entries are
 * arguments and so are built either way; only their use depends on the condition.
 */
const when = (condition: unknown, ...entries: Entry[]): Entry[] => (condition ? entries : []);

const divider = (): Entry => ({ type: "divider" });

function entriesOf({ user, dispatch, appId, onLogout, onShowProfile, onShowPersonalSettings }: UserMenuProps): Entry[] {
  // Suggests the first kind of organisation that the user manages at least one of, in the order
  // service, practice, CCG. With no services, two practices and one CCG it is "practice"; with
  // none of them it stays undefined.
  const switchRole = (): void => {
    const defaultType = user.get("managingServices")?.size
      ? "service"
      : user.get("managingPractices")?.size
        ? "practice"
        : user.get("managingCcgs")?.size
          ? "ccg"
          : undefined;
    dispatch(PromptForOrganisation({ cancellable: true, defaultType }));
  };
  // Training needs all three: the doctor application, a user who is a doctor, and one who is not
  // there as an assistant.
  const trainsHere = appId === "doctor" && user.get("isDoctor") && !isAssistantDoctor(user);

  // Optional entries bring their own dividers, so a group that is left out takes its line with it.
  // A referrer on a desktop without account settings gets the profile, a line, the care identity,
  // a line, Help, the training mode, a line and the sign-out.
  return [
    ...when(
      canSwitchRole(user),
      {
        key: "role",
        label: (
          <span className={classes.switchRole}>
            <i className="fa fa-random" /> Switch Role
          </span>
        ),
        onClick: switchRole,
      },
      divider(),
    ),
    ...when(onShowProfile, { key: "profile", label: "Edit profile", onClick: onShowProfile }),
    ...when(onShowPersonalSettings, { key: "settings", label: "Account Settings", onClick: onShowPersonalSettings }),
    ...when(isDesktop(), divider(), {
      key: "careIdentity",
      label: "NHS Care Identity",
      onClick: () => dispatch(InitiateLoginToCareIdentity()),
    }),
    divider(),
    { key: "help", label: "Help", onClick: () => openBrowser(HELP_ADDRESS, "_system") },
    ...when(onShowPersonalSettings, divider()),
    ...when(
      trainsHere,
      {
        key: "training",
        label: <TrainingMode on={Boolean(user.get("trainingMode"))} />,
        onClick: () => dispatch(ToggleTrainingMode()),
      },
      divider(),
    ),
    { key: "signOut", label: "Sign out", onClick: onLogout },
    divider(),
    { type: "group", label: <span className={classes.version}>Version {APP_VERSION}</span> },
  ];
}

/**
 * Serves as the label of a group, so it is made of spans and offers nothing to press.
 */
function ProfileBlock({ user }: Pick<UserMenuProps, "user">): ReactElement {
  return (
    <span className={classes.profile}>
      <Avatar user={user} inMenu />
      <span className={classes.name}>
        <UserName user={user} />
      </span>
    </span>
  );
}

/**
 * Adds to the account what the place of the menu decides: what it begins with, where it opens and
 * the control that opens it.
 */
type UserMenuDropdownProps = UserMenuProps & {
  /** Begin with who is signed in: where the bar has no room for it. */
  withProfile?: boolean;
  /** Begin with the application's sections. */
  sections?: HeaderSection[];
} & Pick<MenuButtonProps, "placement" | "children">;

export function UserMenu(menu: UserMenuDropdownProps): ReactElement {
  // What is left in props is just what entriesOf needs; the rest concerns the menu around those
  // entries.
  const { withProfile, sections = [], placement, children, ...props } = menu;
  // A group with a label but no items acts as a heading, which cannot be chosen.
  const profile: Entry[] = when(withProfile, { type: "group", label: <ProfileBlock user={props.user} /> }, divider());
  // The selected entry is found by title because sectionEntries uses the title as key. With no
  // sections the length is 0, so their divider is dropped too, and nothing is selected.
  return (
    <MenuButton
      items={[...when(sections.length, ...sectionEntries(sections), divider()), ...profile, ...entriesOf(props)]}
      selected={sections.find(({ active }) => active)?.title}
      placement={placement}
      classNames={{ root: classes.popup, menu: classes.menu }}
    >
      {children}
    </MenuButton>
  );
}
