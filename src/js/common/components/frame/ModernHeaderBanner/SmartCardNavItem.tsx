/*
 * Draws a toggle for the e-RS session, whose state is read from the user in the store. A press
 * records an event and then dispatches either the end of the session or the request for a token,
 * which carries a callback that announces success. The button keeps no state of its own, so its
 * look changes only when a new user comes in.
 */
import { Tooltip } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { notify } from "../../../actions/notify";
import { UserActions } from "../../../actions/UserActions";
import { trackEvent } from "../../../mixpanel";
import type { UserState } from "../../../reducers/user";
import { firstClick } from "../../../utils/screen/firstClick";
import { classNames } from "../../../utils/screen/styled";
import type { Dispatch } from "../../../utils/store/buildActions";
import classes from "./SmartCardNavItem.module.css";

const { DeleteErsSession, ObtainSmartCardToken } = UserActions.Actions;

/**
 * Goes along only with the request for a token; ending a session announces nothing from here.
 */
const announceSession = (): Promise<void> => notify("success", "You are now authenticated to e-RS.");

type SmartCardNavItemProps = { user: MapOf<UserState>; dispatch: Dispatch };

/** Opens and ends the session with the e-Referral Service. */
export function SmartCardNavItem({ user, dispatch }: SmartCardNavItemProps): ReactElement {
  const inSession = Boolean(user.get("ersSession"));

  // Both the event and the action go by the state at the time of drawing, so they agree with what
  // the button showed when it was pressed.
  const toggleSession = (): void => {
    trackEvent(inSession ? "Smartcard Authenticate Logout" : "Smartcard Authenticate Login");
    dispatch(inSession ? DeleteErsSession() : ObtainSmartCardToken({ callback: announceSession }));
  };

  // Wrapped in firstClick because the second half of a double click would otherwise dispatch
  // again.
  return (
    <Tooltip title={inSession ? "Click to terminate e-RS session" : "Click to sign in to e-RS"}>
      <button
        type="button"
        className={classNames(classes.toggle, inSession && classes.inSession)}
        aria-label="e-RS session"
        aria-pressed={inSession}
        onClick={firstClick(toggleSession)}
      >
        <i className={inSession ? "fa fa-id-card" : "fa fa-id-card-o"} />
      </button>
    </Tooltip>
  );
}
