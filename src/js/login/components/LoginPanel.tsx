/*
 * Shows the sign-in form and brings together the typed password, the one stored on the device and
 * the sign-ins of other services. Typed and stored passwords both end in signInWithPassword, the
 * stored one after it has been unlocked for the current user name. What is typed and any error
 * live in the shared state, which is changed through update. Each new user name starts a lookup
 * for a stored password and cancels the one before.
 */
import { Alert, Button, Input, type InputRef, Space } from "antd";
import { type FormEvent, type ReactElement, useEffect, useEffectEvent } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { TextLink } from "../../common/components/controls/TextLink";
import { isApp, isIOS } from "../../common/utils/screen/device";
import { useFirstFocus } from "../../common/utils/screen/focusFirst";
import { storedPasswordKind, unlockPassword } from "../../common/utils/session/biometricPassword";
import { BIOMETRY } from "../../common/utils/session/biometry";
import { loginErrorMessage } from "../../common/utils/session/loginErrorMessage";
import type { KeychainError } from "../../platform/keychain";
import type { PanelProps } from "../signInState";
import { askForNewPassword } from "../utils/askForNewPassword";
import { openRegistration } from "../utils/openRegistration";
import { signInWithPassword } from "../utils/signInWithPassword";
import { AppDownloadButtons } from "./AppDownloadButtons";
import classes from "./LoginPanel.module.css";
import { type OtherSignInOptions, OtherSignIns } from "./OtherSignIns";
import { SignInPanel } from "./SignInPanel";

const SETTINGS_CHANGED = "Your fingerprint settings may have been changed. Please sign in with your password again.";

/** User name and password, or the password that the device keeps. */
export function LoginPanel(props: PanelProps & OtherSignInOptions): ReactElement {
  const { state, update } = props;
  const { username, password, submitting, hasError, hasFingerprint } = state;
  // One ref serves two fields: it goes to the password if a user name is already filled in, and to
  // the user name otherwise.
  const firstField = useFirstFocus<InputRef>();

  const submit = (event: FormEvent): void => {
    // The browser would otherwise submit the form itself and reload the page.
    event.preventDefault();
    signInWithPassword(props, password);
  };
  // Serves the link below the form and is also handed to the error message.
  const askForPassword = (): void => askForNewPassword(props);

  // The unlocked password goes straight to the sign-in and is not written to the state, so the
  // password field does not change. If unlocking fails, nothing is sent and the password can still
  // be typed.
  const signInWithBiometry = async (): Promise<void> => {
    let stored: string;
    try {
      stored = await unlockPassword(username);
    } catch (error) {
      const { ErrorCode, OS } = error as KeychainError;
      console.error("the stored password stays locked", ErrorCode, OS);
      // Somebody who cancels on iOS did so on purpose and gets no alert. Other failures tell them
      // to use the password again.
      const cancelled = ErrorCode === "-2" && OS === "iOS";
      if (!cancelled) update({ showAlert: SETTINGS_CHANGED });
      return;
    }
    await signInWithPassword(props, stored);
  };

  // As an effect event this reads the latest state without being a dependency of the effect, which
  // therefore runs again for a new user name but not for a change of hasFingerprint.
  const offerStoredPassword = useEffectEvent(async (name: string, typing: AbortSignal): Promise<void> => {
    // Back from a later panel, it was offered before.
    if (hasFingerprint) return;
    const kind = await storedPasswordKind(name);
    // The lookup may end after more typing: a result for "ann" must not bring up a prompt once the
    // field holds "anna".
    if (typing.aborted) return;
    // This shows the biometry button beside the password, or leaves it out when nothing is stored.
    update({ hasFingerprint: kind });
    // A face waits for the button: the phone would recognise it before anybody has asked.
    if (kind && kind !== "face") signInWithBiometry();
  });
  // The cleanup runs before the next lookup and when the panel goes away. Typing in the user name
  // also resets hasFingerprint, which both removes the button of the former name and lets the
  // lookup for the new one pass its first check.
  useEffect(() => {
    const typing = new AbortController();
    offerStoredPassword(username, typing.signal);
    return () => typing.abort();
  }, [username]);

  // The submit button is disabled while a sign-in runs, whichever way it was started.
  // Self-registration is offered except on iOS, and the store badges appear only outside the
  // application.
  return (
    <>
      <SignInPanel label="Sign in">
        <h1 className="visually-hidden">Sign in</h1>
        <form className={classes.form} onSubmit={submit}>
          <LabelledField label="E-mail Address">
            {(id) => (
              <Input
                ref={username ? null : firstField}
                id={id}
                name="username"
                size="large"
                required
                autoComplete="username"
                autoCapitalize="none"
                inputMode="email"
                value={username}
                onChange={(event) => update({ username: event.target.value, hasFingerprint: false })}
              />
            )}
          </LabelledField>
          <LabelledField label="Password">
            {(id) => (
              <Space.Compact block>
                <Input
                  ref={username ? firstField : null}
                  id={id}
                  name="password"
                  type="password"
                  size="large"
                  required
                  autoComplete="current-password"
                  value={password}
                  onChange={(event) => update({ password: event.target.value })}
                />
                {hasFingerprint && (
                  <Button
                    size="large"
                    aria-label={`Sign in with ${BIOMETRY[hasFingerprint].name}`}
                    icon={<MaterialIcon name={BIOMETRY[hasFingerprint].icon} />}
                    onClick={signInWithBiometry}
                  />
                )}
              </Space.Compact>
            )}
          </LabelledField>
          {hasError && (
            <Alert
              // Each answer has an alert of its own: a screen reader tells only what appears, also if it is the same.
              key={String(submitting)}
              role={submitting ? "note" : "alert"}
              type="error"
              className={classes.error}
              title={loginErrorMessage(hasError, askForPassword)}
            />
          )}
          <Button type="primary" size="large" block htmlType="submit" disabled={submitting}>
            {submitting ? "Please wait..." : "Sign In"}
          </Button>
          <Button type="link" onClick={askForPassword}>
            Forgotten your password?
          </Button>
        </form>
        <OtherSignIns {...props} />
        <p className={classes.registration}>
          {isIOS() ? (
            "No account yet? Your local Vornalix administrator will be in touch regarding next steps."
          ) : (
            <>
              No account yet? <TextLink onClick={openRegistration}>Sign Up</TextLink>.
            </>
          )}
        </p>
      </SignInPanel>
      {!isApp() && <AppDownloadButtons />}
    </>
  );
}
