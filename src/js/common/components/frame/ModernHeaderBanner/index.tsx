/*
 * Lays out the top bar: a control on the left, the sections in the middle, the account on the
 * right. The page hands in the user, dispatch and callbacks, and the same account is passed on to
 * every menu, so the menus agree on what they offer. The width of the screen and a few flags
 * decide which controls appear. The bar also draws the smart card dialog whenever the store holds
 * an authentication in progress, so it can come up on any page with this bar.
 */
import { type ReactElement, type ReactNode, useEffect, useRef } from "react";
import logo from "../../../../../images/logo.svg";
import { UserActions } from "../../../actions/UserActions";
import { trackEvent } from "../../../mixpanel";
import type { SmartCardRole } from "../../../records/people/SmartCardSession";
import { later } from "../../../utils/pages/later";
import { useIsPhoneDevices } from "../../../utils/screen/useMediaQuery";
import { BarButton } from "./BarButton";
import { ConnectionStatus } from "./ConnectionStatus";
import { HeaderButton } from "./HeaderButton";
import classes from "./ModernHeaderBanner.module.css";
import { SideMenuButton } from "./SideMenuButton";
import { SmartCardNavItem } from "./SmartCardNavItem";
import type { HeaderSection } from "./sectionEntries";
import { Avatar, UserName } from "./UserCard";
import { UserMenu, type UserMenuProps } from "./UserMenu";

export { hasAdministrativeRoles, hasPracticeAdministrativeRoles } from "./administrativeRoles";
export { HeaderButton, HeaderButtonText, NumberBadge } from "./HeaderButton";

const { CancelSmartCardAuthentication, PromptForOrganisation, RetrySmartCardAuthentication, SelectSmartCardRole } =
  UserActions.Actions;

/**
 * Reached only through a dynamic import, as few visits need the dialog at once with the bar.
 */
const SmartCardAuthenticationModal = later(
  async () => (await import("../../SmartCardAuthenticationModal")).SmartCardAuthenticationModal,
);

declare global {
  interface Window {
    /** For the desktop host: it hands over a token while a header is there to take it. */
    renderToken?: (token: unknown) => void;
  }
}

/**
 * The titles of the sections are the keys of both their buttons and their menu entries, so no two
 * sections may share one.
 */
type ModernHeaderBannerProps = UserMenuProps & {
  /** Not given, nothing is said about the connection. */
  connected?: boolean;
  /** The application's sections: buttons, and on a phone also the first entries of the menu on the left. */
  sections?: HeaderSection[];
  /** In place of the sections' plain buttons. */
  buttons?: ReactNode;
  /** Nothing is offered but to sign out. */
  simpleMode?: boolean;
  /**
   * Leaves the left side empty, unless simpleMode is set, which goes first.
   */
  hideAssistantSideBar?: boolean;
  /**
   * Takes the target off the logo's link, so pressing it leads nowhere; the sections are not
   * affected.
   */
  disableNavigation?: boolean;
  /**
   * Given, the button on the left toggles the page's own side menu instead of opening the account
   * menu.
   */
  onToggleMenu?: () => void;
  /**
   * Matters only together with onToggleMenu.
   */
  isMenuShown?: boolean;
};

/** The bar at the top of every application. */
export function ModernHeaderBanner({
  connected,
  sections,
  buttons = sections?.map((section) => <HeaderButton key={section.title} {...section} />),
  simpleMode,
  hideAssistantSideBar,
  disableNavigation,
  onToggleMenu,
  isMenuShown = false,
  ...account
}: ModernHeaderBannerProps): ReactElement {
  // The account stays whole as well, since each UserMenu below is given all of it.
  const { user, dispatch, onLogout, onShowProfile } = account;
  const onPhone = useIsPhoneDevices();
  useHostToken();

  // The first case that applies wins: signing out in simple mode, nothing, the page's side menu,
  // and otherwise the account menu. A page that sets both simpleMode and onToggleMenu therefore
  // gets the sign-out button.
  const leftControl = (): ReactElement | null => {
    if (simpleMode) return <BarButton aria-label="Sign out" icon="fa-sign-out" onClick={onLogout} />;
    if (hideAssistantSideBar) return null;
    if (onToggleMenu) return <SideMenuButton isMenuShown={isMenuShown} onToggleMenu={onToggleMenu} />;
    // On wider screens the sections are passed as undefined, which UserMenu turns into an empty
    // list; there the buttons with their tooltips are enough.
    return (
      <UserMenu {...account} sections={onPhone ? sections : undefined} placement="bottomLeft">
        <BarButton aria-label="Menu" icon="fa-bars" />
      </UserMenu>
    );
  };

  // On a phone the picture opens a menu that begins with who is signed in; elsewhere it opens the
  // profile and has the connection dot beside it. That dot is left out only when connected is
  // undefined, so false still shows it as a warning.
  return (
    <header className={classes.banner}>
      <a className={`header-logo ${classes.logo}`} href={disableNavigation ? undefined : "#/"}>
        <img src={logo} alt="Vornalix" />
      </a>
      <div className={classes.left}>{leftControl()}</div>
      {buttons && <nav className={classes.sections}>{buttons}</nav>}
      <div className={classes.right}>
        {user.get("canSmartCardAuthentication") && <SmartCardNavItem user={user} dispatch={dispatch} />}
        <ProfileOpener className={`username ${classes.name}`} onClick={onShowProfile}>
          <UserName user={user} />
        </ProfileOpener>
        {onPhone ? (
          <UserMenu {...account} withProfile placement="bottomRight">
            <button type="button" id="head-hamburger" className={classes.avatar} aria-label="Your account">
              <Avatar user={user} />
            </button>
          </UserMenu>
        ) : (
          <span className={classes.avatarWithStatus}>
            <ProfileOpener className={classes.avatar} label="Your profile" onClick={onShowProfile}>
              <Avatar user={user} />
            </ProfileOpener>
            {connected !== undefined && <ConnectionStatus connected={connected} />}
          </span>
        )}
        <UserMenu {...account} placement="bottomRight">
          <BarButton aria-label="User menu" icon="fa-bars" id="hamburger" />
        </UserMenu>
      </div>
      <SmartCardSignIn user={user} dispatch={dispatch} />
    </header>
  );
}

/**
 * The label is needed where the content has no text of its own, as with the photo; the name is
 * read out as it stands.
 */
type ProfileOpenerProps = { className: string; label?: string; onClick?: () => void; children: ReactNode };

/** Only shows what it holds where the page has no profile to open. */
function ProfileOpener({ className, label, onClick, children }: ProfileOpenerProps): ReactElement {
  // A span instead of a disabled button keeps it out of the tab order and from being announced as
  // a control.
  if (!onClick) return <span className={className}>{children}</span>;
  return (
    <button type="button" className={className} aria-label={label} onClick={onClick}>
      {children}
    </button>
  );
}

/**
 * Shows the dialog for as long as the store holds an authentication. Nothing here closes it
 * directly: cancelling, retrying and choosing a role are dispatched, and the dialog follows the
 * state that results.
 */
function SmartCardSignIn({ user, dispatch }: Pick<UserMenuProps, "user" | "dispatch">): ReactElement | null {
  const authentication = user.get("smartCardAuthentication");
  if (!authentication) return null;

  const retry = (): void => {
    trackEvent("Smartcard Authenticate Retry");
    dispatch(RetrySmartCardAuthentication());
  };
  // The dialog may report that no role is chosen; null is dropped, so the action always carries a
  // role.
  const selectRole = (role: SmartCardRole | null): void => {
    if (role) dispatch(SelectSmartCardRole(role));
  };
  return (
    <SmartCardAuthenticationModal
      authentication={authentication}
      user={user}
      onCancel={() => dispatch(CancelSmartCardAuthentication())}
      onRetry={retry}
      onSwitchService={() => dispatch(PromptForOrganisation({ defaultType: "service", cancellable: true }))}
      onSelectRole={selectRole}
    />
  );
}

function useHostToken(): void {
  const token = useRef<unknown>(null);
  // The empty list of dependencies sets the function once on mount, and the cleanup deletes it, so
  // the window keeps nothing of a header that is gone.
  useEffect(() => {
    window.renderToken = (given) => {
      token.current = given;
    };
    return () => {
      delete window.renderToken;
    };
  }, []);
}
