/*
 * Shows the terms and, once they are accepted, has the account saved through AcceptTAndC.
 */
import { type ReactElement, useState } from "react";
import { HELP_ADDRESS } from "../../common/utils/server/settings";
import { WelcomeActions } from "../actions/WelcomeActions";
import { StepForm } from "./StepForm";
import type { StepProps } from "./steps";

const { AcceptTAndC } = WelcomeActions.Actions;

export function TermsStep({ dispatch }: StepProps): ReactElement {
  const [isSaving, setSaving] = useState(false);
  const accept = async (): Promise<void> => {
    // AcceptTAndC shows no busy state of its own, so the disabled button is what keeps a second
    // click from sending the account twice. It is enabled again afterwards, so that a refused save
    // can be repeated.
    setSaving(true);
    await dispatch(AcceptTAndC());
    setSaving(false);
  };
  return (
    <StepForm action="I accept the terms and conditions" confirmation disabled={isSaving} onSubmit={accept}>
      <p>
        Please read the{" "}
        <a href={`${HELP_ADDRESS}/terms-and-conditions`} target="_blank" rel="noreferrer">
          terms and conditions
        </a>{" "}
        of Vornalix. With your acceptance your account is ready and you are signed in.
      </p>
    </StepForm>
  );
}
