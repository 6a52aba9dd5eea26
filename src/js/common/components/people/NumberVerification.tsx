/*
 * A form that takes a phone number, requests a code for it and then takes that code. What it shows
 * follows from `entry`, which the caller owns: no challenge gives the request button, a challenge
 * gives the code field, and an expiry adds a countdown. Typing, requesting, expiry and saving are
 * all passed up through callbacks, and the form changes only when a new `entry` comes back.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useId } from "react";
import type { NumberEntry } from "../../reducers/numberEntry";
import type { Holding } from "../../utils/store/holding";
import { CenteredNumberInput } from "../controls/CenteredNumberInput";
import { Countdown } from "../controls/Countdown";
import { FOCUS_FIRST } from "../dialogs/Dialog";
import classes from "./NumberVerification.module.css";

type NumberVerificationProps = {
  /** The form's id, for a button outside it that saves. */
  id: string;
  /**
   * Both inputs are controlled by this, so `onNumberChange` and `onCodeChange` have to store what
   * they get, or typing has no effect.
   */
  entry: Holding<NumberEntry>;
  numberLabel: string;
  requestLabel: string;
  requestAgainLabel: string;
  /**
   * Disables the button for the first request when false. The button for another code does not
   * depend on it.
   */
  canRequest?: boolean;
  /** The number is on record already and needs no code. */
  isProven?: boolean;
  /** What the code's field is for can be seen. */
  hideCodeLabel?: boolean;
  onNumberChange: (number: string) => void;
  onCodeChange: (code: string) => void;
  onRequest: (number: string) => void;
  /** The time for the code is over. */
  onExpire: () => void;
  onSave: () => void;
};

/** A telephone number and the code that proves whose it is. Another number always needs another code. */
export function NumberVerification({
  id,
  entry,
  numberLabel,
  requestLabel,
  requestAgainLabel,
  canRequest = true,
  isProven = false,
  hideCodeLabel,
  onNumberChange,
  onCodeChange,
  onRequest,
  onExpire,
  onSave,
}: NumberVerificationProps): ReactElement {
  // Generated, so that two of these forms on one page do not share ids and each label finds its
  // own input.
  const numberId = useId();
  const codeId = useId();
  const phoneNumber = entry.get("phoneNumber");
  const challenge = entry.get("verification");
  // While it is set, the countdown stands where the button for another code would be. `onExpire`
  // should therefore lead to an entry without it, which brings that button up.
  const expiry = entry.get("verificationExpiry");

  const request = (): void => onRequest(phoneNumber);
  const submit = (event: FormEvent): void => {
    event.preventDefault();
    // Enter and any submit button come through here. With a challenge present, or a number that
    // needs no code, submitting saves; otherwise it asks for a code. An expired challenge still
    // counts as one, so only the separate button requests again.
    if (challenge || isProven) onSave();
    else request();
  };

  // `noValidate` lets a submit through without the browser's own checks on the required fields.
  // The button for another code is no submit button, as antd's default type is "button", so it
  // does not save. The code field focuses itself when it appears, so the user can type on at once.
  return (
    <form id={id} className={classes.form} noValidate onSubmit={submit}>
      <label htmlFor={numberId}>{numberLabel}</label>
      <CenteredNumberInput
        {...FOCUS_FIRST}
        id={numberId}
        mask="99 999 999 999"
        autoComplete="tel-national"
        required
        value={phoneNumber}
        onChange={(event) => onNumberChange(event.target.value)}
      />
      {challenge ? (
        <>
          <label htmlFor={codeId} className={hideCodeLabel ? "visually-hidden" : undefined}>
            Verification Code
          </label>
          <div className={classes.code}>
            <CenteredNumberInput
              id={codeId}
              mask="999 999"
              autoComplete="one-time-code"
              autoFocus
              required
              value={entry.get("verificationCode")}
              onChange={(event) => onCodeChange(event.target.value)}
            />
            {expiry ? (
              <Countdown until={expiry} onEnd={onExpire} />
            ) : (
              <Button type="primary" onClick={request}>
                {requestAgainLabel}
              </Button>
            )}
          </div>
        </>
      ) : (
        !isProven && (
          <Button danger type="primary" htmlType="submit" block disabled={!canRequest}>
            {requestLabel}
          </Button>
        )
      )}
    </form>
  );
}
