/*
 * Asks whether this device should be trusted, and lets the sign-in go on with either answer. A
 * refusal calls onSignedIn directly; consent is first posted to the server and may then lead to
 * the fingerprint step. Both buttons are locked by the shared submitting flag.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { failureOf, http } from "../../common/utils/server/http";
import { kindToOffer } from "../../common/utils/session/biometricPassword";
import { browserBoxes } from "../../platform/browserBoxes";
import { phoneShell } from "../../platform/phoneShell";
import type { PanelProps } from "../signInState";
import { unexpectedError } from "../utils/unexpectedError";
import classes from "./Question.module.css";
import { SignInPanel } from "./SignInPanel";

/** Offers to sign in without an access code from here. */
export function TrustDevicePanel({ state, update, onSignedIn }: PanelProps): ReactElement {
  const device = phoneShell() ? "device" : "browser";

  const trust = async (): Promise<void> => {
    update({ submitting: true });
    try {
      await http.post("/login/trustDevice");
    } catch (error) {
      console.error(`the ${device} could not be trusted`, failureOf(error).status);
      // The user stays on this panel with both buttons free again, to retry or to go on without
      // trust.
      update({ submitting: false });
      browserBoxes().alert(unexpectedError(error));
      return;
    }
    const fingerprintType = await kindToOffer(state.username);
    // The flag is reset together with the step, because the next panel reads the same one and
    // would start with locked buttons.
    if (fingerprintType) update({ status: "fingerprint", fingerprintType, submitting: false });
    else onSignedIn(state);
  };

  return (
    <SignInPanel label="Trusted devices">
      <div className={classes.question}>
        <h1>Trust this {device}?</h1>
        <p>By trusting this {device}, you don't need to enter the access code for 90 days.</p>
        <div className={classes.answers}>
          <Button type="primary" size="large" autoFocus disabled={state.submitting} onClick={trust}>
            Trust
          </Button>
          <Button size="large" disabled={state.submitting} onClick={() => onSignedIn(state)}>
            Don't Trust
          </Button>
        </div>
      </div>
    </SignInPanel>
  );
}
