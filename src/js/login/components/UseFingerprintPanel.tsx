/*
 * Offers to keep the password that was just used, and then finishes the sign-in. It relies on the
 * state of the earlier steps: the user name, the password and the kind of biometry found. Skipping
 * goes on without keeping anything.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { keepPassword } from "../../common/utils/session/biometricPassword";
import { BIOMETRY } from "../../common/utils/session/biometry";
import type { PanelProps } from "../signInState";
import classes from "./Question.module.css";
import { SignInPanel } from "./SignInPanel";

/** Offers to keep the password on the device, behind a face or a finger. */
export function UseFingerprintPanel({ state, update, onSignedIn }: PanelProps): ReactElement {
  // For "face" the heading reads "Use your Face ID to sign in quickly?".
  const { name, bodyPart, icon } = BIOMETRY[state.fingerprintType];

  const use = async (): Promise<void> => {
    // Not reset here, so both buttons stay locked until onSignedIn has led on.
    update({ submitting: true });
    // Awaited, because onSignedIn may leave the page.
    await keepPassword(state.username, state.password);
    onSignedIn(state);
  };

  return (
    <SignInPanel label="Quick sign-in">
      <div className={classes.question}>
        <MaterialIcon name={icon} className={classes.picture} />
        <h1>
          Use your {name}
          <br /> to sign in quickly?
        </h1>
        <p>
          By enrolling your {name} you may sign in with your {bodyPart} without a password. The {name} is valid until
          you change your password or clear the list of trusted devices.
        </p>
        <div className={classes.answers}>
          <Button type="primary" size="large" autoFocus disabled={state.submitting} onClick={use}>
            Yes
          </Button>
          <Button size="large" disabled={state.submitting} onClick={() => onSignedIn(state)}>
            Skip
          </Button>
        </div>
      </div>
    </SignInPanel>
  );
}
