/*
 * Shows the details entered for a new patient and asks the user to confirm them and the patient's
 * consent. The tick is left to the form's own validation, so no state is kept here, and
 * `onConfirm` runs only when a submission passes.
 */
import type { FormEvent, ReactElement } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { PatientInfo } from "../../../common/components/patients/PatientInfo";
import type { NewPatientDetails } from "../../../common/records/patients/NewPatientDetails";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { ConsentInformation, HAS_CONSENTED } from "../patients/ConsentInformation";

/**
 * With the `id`, a button outside the form can submit it through its `form` attribute.
 */
type ConfirmationFormProps = { id: string; patient: NewPatientDetails; onConfirm: () => void };

/** Is this the patient, and have they agreed? */
export function ConfirmationForm({ id, patient, onConfirm }: ConfirmationFormProps): ReactElement {
  // The details say `birthday` where `PatientInfo` expects `dateOfBirth`; the other fields keep
  // their names.
  const { firstName, surname, birthday, nhsNumber, address, postalCode, gender } = patient;
  // The required checkbox is part of what is validated, so without the tick `onConfirm` is not
  // reached.
  const submit = (event: FormEvent): void => {
    if (handleFormValidation(event)) onConfirm();
  };
  return (
    <form id={id} {...FOCUS_FIRST} onSubmit={submit}>
      <PatientInfo
        firstName={firstName}
        surname={surname}
        dateOfBirth={birthday}
        nhsNumber={nhsNumber}
        address={address}
        postalCode={postalCode}
        gender={gender}
      />
      <ConsentInformation />
      <Checkbox required>{HAS_CONSENTED}</Checkbox>
    </form>
  );
}
