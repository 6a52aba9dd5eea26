import { Button } from "antd";
import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import { Dialog, FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";

type PatientRecordTipCreationModalProps = {
  /** The national register can't be reached: whether it knows the patient is open. */
  ifPdsApiError?: boolean;
  onCancel: () => void;
  onCreatePatientManually: () => void;
  /** Whoever shows the dialog takes it away when the patient is to be added. */
  skipCancel?: boolean;
};

/** A search has found nobody, and how to go on without it. */
export function PatientRecordTipCreationModal({
  ifPdsApiError,
  onCancel,
  onCreatePatientManually,
  skipCancel,
}: PatientRecordTipCreationModalProps): ReactElement {
  const addPatient = (): void => {
    if (!skipCancel) onCancel();
    onCreatePatientManually();
  };
  return (
    <Dialog
      title={<DialogTitle onClose={onCancel}>Patient not found</DialogTitle>}
      onDismiss={onCancel}
      footer={
        <Button type="primary" {...FOCUS_FIRST} onClick={onCancel}>
          OK
        </Button>
      }
    >
      <p className="text-center">
        {ifPdsApiError
          ? "Unable to connect to NHS Personal Demographics Service. "
          : "We couldn't find a patient with those details on the system."}
        <br />
        if this keeps happening, you can <TextLink onClick={addPatient}>add patient details manually</TextLink>
      </p>
    </Dialog>
  );
}
