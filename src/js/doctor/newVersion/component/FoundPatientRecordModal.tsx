/*
 * Lists the patients who fit a search and reports which one was chosen. The title's close button,
 * dismissing the dialog and the Cancel button all end in the same `onCancel`.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { isRestricted } from "../../../common/utils/cases/shownAddress";
import classes from "./FoundPatientRecordModal.module.css";
import { PatientEntry } from "./PatientEntry";

type FoundPatientRecordModalProps = {
  patients: PdsPatient[];
  /**
   * Just the number goes up, not the record shown here.
   */
  onSelectPatient: (patient: { nhsNumber: string }) => void;
  onCancel: () => void;
};

/** Several patients fit a search: which of them is it? */
export function FoundPatientRecordModal({
  patients,
  onSelectPatient,
  onCancel,
}: FoundPatientRecordModalProps): ReactElement {
  // The address of a restricted patient is masked before it reaches the entry. A patient without
  // an NHS number is still listed, but choosing that entry reports nothing, as the caller has only
  // the number to go by.
  return (
    <Dialog
      title={<DialogTitle onClose={onCancel}>Select the correct patient</DialogTitle>}
      onDismiss={onCancel}
      footer={
        <Button danger onClick={onCancel}>
          Cancel
        </Button>
      }
    >
      <ul className={classes.patients}>
        {patients.map((patient) => (
          <PatientEntry
            key={patient.nhsNumber}
            name={`${patient.firstName} ${patient.surname}`}
            dateOfBirth={patient.birthday}
            nhsNumber={patient.nhsNumber}
            address={isRestricted(patient) ? "**** ***" : patient.address}
            onSelect={() => patient.nhsNumber && onSelectPatient({ nhsNumber: patient.nhsNumber })}
          />
        ))}
      </ul>
    </Dialog>
  );
}
