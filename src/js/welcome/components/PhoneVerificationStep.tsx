/*
 * Takes the PIN that was sent by text and lets the user ask for another one or go back to change
 * the number. The PIN and the block on sending both live in the welcome state, while the timer
 * that lifts the block runs here.
 */
import { type ReactElement, useEffect } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { MaskedInput } from "../../common/components/controls/MaskedInput";
import { TextLink } from "../../common/components/controls/TextLink";
import { WelcomeActions } from "../actions/WelcomeActions";
import { StepForm } from "./StepForm";
import type { StepProps } from "./steps";

const {
  AdvanceToPasswordStep,
  ClearPhoneVerificationBlock,
  RequestPhoneVerificationCode,
  UpdatePhoneNumber,
  UpdatePhoneVerificationAnswer,
} = WelcomeActions.Actions;

/** The server sends no second PIN to the same number before. */
const BLOCK_PERIOD = 60_000;

export function PhoneVerificationStep({ welcome, invitation, dispatch }: StepProps): ReactElement {
  const pin = welcome.get("phoneVerificationAnswer");
  // The challenge doubles as the sign that a PIN went out. Until it is there, the PIN could not be
  // checked, so the button stays disabled.
  const isSent = welcome.get("phoneVerification") !== "";
  const isBlocked = welcome.get("phoneVerificationBlock");
  const phoneNumber = invitation.get("phoneNumber");

  useEffect(() => {
    if (!isBlocked) return;
    // Counts from when this screen first sees the block, and the cleanup stops the timer when the
    // screen goes. Coming back while still blocked starts the full 60 seconds again.
    const timer = setTimeout(() => dispatch(ClearPhoneVerificationBlock()), BLOCK_PERIOD);
    return () => clearTimeout(timer);
  }, [isBlocked, dispatch]);

  // The browser holds an incomplete PIN back: "123-45" does not fit the pattern, so the form is
  // not submitted and this does not run.
  const checkPin = (): void => {
    dispatch(AdvanceToPasswordStep());
  };

  // The last link passes the number on unchanged, so it relies on what UpdatePhoneNumber does
  // besides setting it.
  return (
    <StepForm action="Next" disabled={!isSent} onSubmit={checkPin}>
      {isSent && <p>We have sent a PIN by text to your mobile phone.</p>}
      <LabelledField
        label="PIN"
        error={
          welcome.get("phoneVerificationError") && "This PIN is not right. Please enter the latest one that we sent."
        }
      >
        {(id) => (
          <MaskedInput
            id={id}
            mask="999-999"
            placeholder="___-___"
            pattern="\d{3}-\d{3}"
            title="Six digits"
            type="tel"
            size="large"
            required
            autoFocus
            autoComplete="one-time-code"
            value={pin}
            onChange={(event) => dispatch(UpdatePhoneVerificationAnswer(event.target.value))}
          />
        )}
      </LabelledField>
      <p>
        {isBlocked ? (
          "If it does not arrive, you can ask for another one in a minute."
        ) : (
          <TextLink onClick={() => dispatch(RequestPhoneVerificationCode())}>Send another PIN</TextLink>
        )}
      </p>
      {!invitation.get("passwordReset") && (
        <p>
          Not your number?{" "}
          <TextLink onClick={() => dispatch(UpdatePhoneNumber(phoneNumber))}>Change {phoneNumber}</TextLink>
        </p>
      )}
    </StepForm>
  );
}
