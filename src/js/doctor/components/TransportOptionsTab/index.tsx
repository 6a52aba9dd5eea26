/*
 * Shows the transport choices of one patient in a large dialog, and renders nothing while no
 * patient is given. The patient prop alone decides whether it is open, so closing means asking the
 * owner through onChange to set it to null.
 */
import type { ReactElement } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { PatientBanner } from "../../../common/components/patients/PatientBanner";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import { TransportOptionsSelector } from "../../../common/components/patients/TransportOptionsSelector";
import type { StoreProps } from "../../../common/immutable-store";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { DoctorState } from "../../store";

export { TransportOptionsSelector };

type TransportOptionsTabProps = StoreProps<DoctorState> & {
  /** Who needs transport; without a patient the dialog is closed. */
  patient: PdsPatient | null;
  /**
   * Its argument can only be null: the dialog gives its patient up but cannot name another.
   */
  onChange: (patient: null) => void;
};

/** Arranges transport for a patient outside a case. */
export function TransportOptionsTab({
  patient,
  store,
  dispatch,
  onChange,
}: TransportOptionsTabProps): ReactElement | null {
  if (!patient) return null;
  const close = (): void => onChange(null);
  // The banner takes the patient's fields as separate props; patient={undefined} stands after the
  // spread so that it wins over a field of that name.
  return (
    <Dialog size="lg" title={<DialogTitle onClose={close}>Transport</DialogTitle>} onDismiss={close}>
      <PatientInfoHeader>
        <PatientBanner {...patient} patient={undefined} dispatch={dispatch} />
      </PatientInfoHeader>
      <TransportOptionsSelector
        transportOptions={store.get("user").get("transportOptions")}
        patient={patient}
        dispatch={dispatch}
      />
    </Dialog>
  );
}
