/*
 * Covers a locked page with a form that asks for the password of the person who was at work. On
 * mounting it ends the session, or logs out altogether if nobody could resume it. The typed and
 * the stored password both go through one function, which sends the request and hears the answer
 * in a callback. The dialog never closes itself: after a success it stays until its mounter takes
 * it away.
 */
import { Button, Input, Space } from "antd";
import type { MapOf } from "immutable";
import { type FormEvent, type ReactElement, useEffect, useState } from "react";
import type { BiometricKind } from "../../../platform/keychain";
import { UserActions } from "../../actions/UserActions";
import type { SignInAnswer } from "../../records/people/SignInAnswer";
import type { UserState } from "../../reducers/user";
import { LAYERS } from "../../styles/theme";
import { openSignInPage } from "../../utils/pages/pages";
import { isApp } from "../../utils/screen/device";
import { dropPassword, storedPasswordKind, unlockPassword } from "../../utils/session/biometricPassword";
import { BIOMETRY } from "../../utils/session/biometry";
import { loginErrorMessage } from "../../utils/session/loginErrorMessage";
import { type Cover, isLeftOver } from "../../utils/session/sharedSession";
import type { Dispatch } from "../../utils/store/buildActions";
import { MaterialIcon } from "../controls/MaterialIcon";
import { Dialog, FOCUS_FIRST } from "../dialogs/Dialog";
import { AccessCodeNeeded } from "./AccessCodeNeeded";
import classes from "./InactivityMonitoringGrid.module.css";
import { useNameOfOther } from "./useNameOfOther";

const { LoginToCareIdentity, Logout, ReestablishSession, TerminateSession } = UserActions.Actions;

type IdleModalProps = {
  cover: Cover;
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

/** The page waits, with all that was written, for the same person to sign in again. A sign-in in another tab will do. */
export function IdleModal({ cover, user, dispatch }: IdleModalProps): ReactElement {
  // Empty while the person is unknown, which makes the effect below log out.
  const username = user.get("username") ?? "";
  const [password, setPassword] = useState("");
  const [resuming, setResuming] = useState(false);
  // False hides the biometric button; otherwise the kind chooses its name and icon.
  const [hasFingerprint, setHasFingerprint] = useState<BiometricKind | false>(false);
  const [needsCode, setNeedsCode] = useState(false);
  const isTaken = cover === "taken";
  const nameOfOther = useNameOfOther(isTaken);

  useEffect(() => {
    // Nobody could take up a session whose person is still unknown, or has signed out while the server was away.
    if (!username || isLeftOver()) {
      dispatch(Logout());
      return;
    }
    storedPasswordKind(username).then(setHasFingerprint);
    // This is dispatched for a taken page too, though the other person's session has to go on: the
    // tests expect no request to /logout then.
    dispatch(TerminateSession());
  }, [username, dispatch]);

  const finish = (answer: SignInAnswer): void => {
    // Here resuming stays true, so nothing can be sent a second time while the page is being
    // opened.
    if (answer.success) return;
    setResuming(false);
    if (answer.challenge) {
      // Nothing here sets this back. The password form is gone until the dialog is mounted anew.
      setNeedsCode(true);
      return;
    }
    platformAlert(loginErrorMessage(answer.code));
    // A refusal such as "badCredentials" forgets the stored password and takes the biometric
    // button away, or the same password could be offered again. An unreachable server gives
    // "error", which says nothing about the password, so it is kept.
    if (answer.code !== "error") {
      dropPassword(username);
      setHasFingerprint(false);
    }
  };

  const resume = (given: string): void => {
    // Spaces alone are not sent, but a password with spaces around it goes out as it was given.
    if (!given.trim() || resuming) return;
    setResuming(true);
    dispatch(ReestablishSession({ password: given, callback: finish }));
  };

  const submit = (event: FormEvent): void => {
    // The browser would otherwise submit the form by loading a page, and what was written here
    // would be lost.
    event.preventDefault();
    resume(password);
  };

  const resumeWithBiometry = async (): Promise<void> => {
    // A failed unlocking ends like a missing password: nothing is sent, and the form stays for
    // typing.
    const stored = await unlockPassword(username).catch(() => "");
    if (!stored) return;
    setPassword(stored);
    // The new state is seen only at the next render, so the password is handed over directly.
    // Setting it as well fills the field, and enables Resume for another try.
    resume(stored);
  };

  const resumeWithCareIdentity = (): void => {
    // No callback goes along: the outcome doesn't come through finish, and resuming isn't set.
    dispatch(LoginToCareIdentity({ register: false, hidePrompt: true }));
  };

  // The request for an access code replaces the whole form. Within the form, Care Identity is
  // offered only in a browser and to a person with a smart card, and starting anew only when
  // somebody else has signed in.
  return (
    <Dialog title="Session locked" hideTitle className={classes.dialog} zIndex={LAYERS.topMost}>
      {needsCode ? (
        <AccessCodeNeeded onLeave={() => dispatch(Logout())} />
      ) : (
        <form className={classes.message} onSubmit={submit}>
          <MaterialIcon name={isTaken ? "switch_account" : "timelapse"} />
          {isTaken ? (
            <p>
              <strong>{nameOfOther} is signed in now.</strong> Please start anew, or enter the password of{" "}
              {user.get("fullname")} to resume what was open here.
            </p>
          ) : (
            <p>Please enter your password to resume the session.</p>
          )}
          <Space.Compact block>
            <Input
              type="password"
              size="large"
              {...FOCUS_FIRST}
              autoComplete="current-password"
              aria-label="Password"
              placeholder="Enter password"
              value={password}
              onChange={(event) => setPassword(event.target.value)}
            />
            {hasFingerprint && (
              <Button
                size="large"
                aria-label={`Resume with ${BIOMETRY[hasFingerprint].name}`}
                icon={<MaterialIcon name={BIOMETRY[hasFingerprint].icon} />}
                onClick={resumeWithBiometry}
              />
            )}
          </Space.Compact>
          <Button danger type="primary" block htmlType="submit" className={classes.resume} disabled={!password.trim()}>
            Resume
          </Button>
          {!isApp() && user.get("smartCardUuid") && (
            <Button block className={classes.careIdentity} onClick={resumeWithCareIdentity}>
              <i className="fa fa-id-card-o" aria-hidden="true" />
              Log in with my Care Identity
            </Button>
          )}
          {isTaken && (
            <Button block className={classes.startAnew} onClick={openSignInPage}>
              Start anew
            </Button>
          )}
        </form>
      )}
    </Dialog>
  );
}

/** The application's own alert would lie beneath the lock. */
function platformAlert(text: string): void {
  (window._alert ?? window.alert)(text);
}
