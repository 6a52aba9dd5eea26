import { Input } from "antd";
import type { ReactElement } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { WelcomeActions } from "../actions/WelcomeActions";
import { StepForm } from "./StepForm";
import type { StepProps } from "./steps";

const { AdvanceToPhoneVerificationStep, UpdatePhoneNumber } = WelcomeActions.Actions;

export function PhoneNumberStep({ welcome, invitation, dispatch }: StepProps): ReactElement {
  const phoneNumber = invitation.get("phoneNumber");
  const sendPin = (): void => {
    dispatch(AdvanceToPhoneVerificationStep());
  };
  return (
    <StepForm action="Send PIN" onSubmit={sendPin}>
      {invitation.get("passwordReset") ? (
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
