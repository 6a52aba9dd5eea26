/*
 * Shows the form in which a referrer types a new patient's details, and passes them on as one
 * details object when it is submitted. The birthday belongs to the owner: it comes in as a prop
 * and each change goes back through onBirthdayChange. The name, gender and postcode are read from
 * the form element at submit. The owner also supplies the form's id, so that a button outside the
 * form can submit it.
 */
import type { FormEvent, ReactElement } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { DisplayDatePicker } from "../../newVersion/component/DisplayDatePicker";
import { NumberPanel } from "../../newVersion/component/PatientRecordCreationModal/CreationDialog";
import type { ManualFormProps } from "../../newVersion/component/PatientRecordCreationModal/ManualForm";
import { detailsFromForm } from "../../newVersion/component/PatientRecordCreationModal/newPatientDetails";
import {
  GenderField,
  NameFields,
  PatientForm,
  PostcodeField,
  ThirdOfRow,
  Warning,
  WholeRow,
} from "../../newVersion/component/PatientRecordCreationModal/patientFields";

/** The least that makes up a patient record. */
export function DetailsForm(props: ManualFormProps): ReactElement {
  const { id, nhsNumber, birthday, initialValue, onBirthdayChange, onSubmit } = props;

  const submit = (event: FormEvent<HTMLFormElement>): void => {
    if (!handleFormValidation(event)) return;
    // The birthday and the NHS number are handed over beside the form data, because the props hold
    // their current values.
    onSubmit(detailsFromForm(new FormData(event.currentTarget), birthday, nhsNumber));
  };

  // Without an NHS number, a required checkbox takes the panel's place, so its absence has to be
  // confirmed.
  return (
    <PatientForm id={id} onSubmit={submit}>
      {nhsNumber ? (
        <WholeRow>
          <NumberPanel nhsNumber={nhsNumber} />
        </WholeRow>
      ) : (
        <Warning>
          <Checkbox required>I confirm that patient does not have a NHS number.</Checkbox>
        </Warning>
      )}
      <NameFields {...initialValue} />
      <GenderField {...initialValue} />
      <ThirdOfRow>
        <DisplayDatePicker usePlainDateInput dob={birthday} onChange={(date) => onBirthdayChange(date ?? "")} />
      </ThirdOfRow>
      <PostcodeField />
    </PatientForm>
  );
}
