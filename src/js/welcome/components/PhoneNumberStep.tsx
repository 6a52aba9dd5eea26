/*
 * Asks where the PIN is to go. A new user can edit the number, whereas someone who resets a
 * password sees only its end, or is sent to support if it can't take a PIN. Sending dispatches
 * AdvanceToPhoneVerificationStep, whose PIN request also checks the number.
 */
import { Input } from "antd";
import type { ReactElement } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { SUPPORT_EMAIL } from "../../common/utils/server/settings";
import { mobilePhoneValid } from "../../common/utils/texts/phoneNumbers";
import { WelcomeActions } from "../actions/WelcomeActions";
import { StepForm } from "./StepForm";
import type { StepProps } from "./steps";

const { AdvanceToPhoneVerificationStep, UpdatePhoneNumber } = WelcomeActions.Actions;

export function PhoneNumberStep({ welcome, invitation, dispatch }: StepProps): ReactElement {
  // The number has no field of its own in the state: it is read from the invitation, and the PIN
  // request reads it there too.
  const phoneNumber = invitation.get("phoneNumber");
  const isReset = invitation.get("passwordReset");
  const sendPin = (): void => {
    dispatch(AdvanceToPhoneVerificationStep());
  };
  // Only a new user can enter another number.
  if (isReset && !mobilePhoneValid(phoneNumber)) {
    // No form is rendered, so no PIN can be asked for from here. An empty number ends up here, as
    // does "01632960123".
    return (
      <p>
        We can't send you a PIN, because your account has no UK mobile number that begins with 07. Please contact{" "}
        <a href={`mailto:${SUPPORT_EMAIL}`}>{SUPPORT_EMAIL}</a>.
      </p>
    );
  }
  // In a reset only the last three digits appear: for "07700900123" that is "123".
  return (
    <StepForm action="Send PIN" onSubmit={sendPin}>
      {isReset ? (
        <p>
          First we make sure that it is you. We will send a PIN by text to your mobile phone, whose number ends in{" "}
          <b>{phoneNumber.slice(-3)}</b>.
        </p>
      ) : (
        <>
          <p>We will send a PIN by text to your mobile phone, to make sure that the number is right.</p>
          <LabelledField
            label="Mobile number"
            error={welcome.get("phoneNumberError") && "Please enter a UK mobile number that begins with 07."}
          >
            {(id) => (
              <Input
                id={id}
                type="tel"
                size="large"
                required
                autoComplete="tel"
                value={phoneNumber}
                onChange={(event) => dispatch(UpdatePhoneNumber(event.target.value))}
              />
            )}
          </LabelledField>
        </>
      )}
    </StepForm>
  );
}
