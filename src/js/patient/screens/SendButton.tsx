/*
 * Hands the files, answers and consent from the store to UploadImages and turns the progress it
 * reports into a percentage on the button. A report of null ends the sending state and calls
 * onFailure.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { PatientActions } from "../actions/PatientActions";
import { NotForEmergencies } from "./NotForEmergencies";
import type { ScreenProps } from "./ScreenProps";
import { useAwakeScreen } from "./useAwakeScreen";

type SendButtonProps = ScreenProps & { label: string; onFailure?: () => void };

/** Sends everything that the patient has chosen and answered, and tells how far it has come. */
export function SendButton({ store, dispatch, label, onFailure }: SendButtonProps): ReactElement {
  // Null means that nothing is being sent; 0 already counts as sending, so compare with null and
  // not for truth.
  const [percentage, setPercentage] = useState<number | null>(null);
  const isSending = percentage !== null;
  useAwakeScreen(isSending);
  const patient = store.get("patient");

  /** Only the last tenth of what is reported is the sending itself. */
  const showProgress = (reported: number | null): void => {
    // A reported 95 is shown as 50% and 100 as 100%, while null and 0 pass through unchanged.
    setPercentage(reported && (reported - 90) * 10);
    if (reported === null) onFailure?.();
  };
  const send = (): void => {
    const interaction = patient.get("interaction");
    // A second press while the store is busy must not start another upload.
    if (!interaction || patient.get("busy")) return;
    setPercentage(0);
    dispatch(
      PatientActions.Actions.UploadImages({
        interaction,
        dateOfBirth: patient.get("dateOfBirth") ?? "",
        consented: patient.get("consented"),
        images: patient.get("images"),
        responses: patient.get("responses"),
        newQuestionnaire: patient.get("newQuestionnaire"),
        progressCallback: showProgress,
      }),
    );
  };
  return (
    <>
      <NotForEmergencies />
      {isSending && <p role="status">Please keep this page open until everything is sent.</p>}
      <Button type="primary" size="large" block loading={isSending} onClick={send}>
        {isSending ? `Sending: ${percentage}%` : label}
      </Button>
    </>
  );
}
