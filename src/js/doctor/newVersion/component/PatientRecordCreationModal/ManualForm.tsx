/*
 * Lets a referrer type in a patient's details and hands them over as one record. The text fields
 * are read from the form only when it is sent, while the birth date lives with the caller and
 * comes in as a prop. Sending therefore has two checks, first the form's own validation and then
 * the date, and onSubmit runs only when both pass.
 */
import type { FormEvent, ReactElement } from "react";
import { Checkbox } from "../../../../common/components/controls/Checkbox";
import type { NewPatientDetails } from "../../../../common/records/patients/NewPatientDetails";
import { handleFormValidation } from "../../../../common/utils/typing/handleFormValidation";
import { DisplayDatePicker } from "../DisplayDatePicker";
import { useShortNotice } from "../useShortNotice";
import { detailsFromForm } from "./newPatientDetails";
import {
  GenderField,
  type KnownDetails,
  NameFields,
  PatientForm,
  PostcodeField,
  TextField,
  ThirdOfRow,
  Warning,
} from "./patientFields";
import classes from "./patientFields.module.css";

export type ManualFormProps = {
  /**
   * The dialog's last button stands outside the form and sends it by this id, so both must get the
   * same one.
   */
  id: string;
  nhsNumber?: string | null;
  /** DD/MM/YYYY. */
  birthday: string;
  initialValue: KnownDetails;
  /**
   * Gets an empty string when the date is cleared, never null, so that birthday stays a string.
   */
  onBirthdayChange: (birthday: string) => void;
  /** Something is typed or chosen. */
  onEdit?: () => void;
  onSubmit: (details: NewPatientDetails) => void;
};

/** A patient's details as the referrer knows them. */
export function ManualForm(props: ManualFormProps): ReactElement {
  const { id, nhsNumber, birthday, initialValue, onBirthdayChange, onEdit, onSubmit } = props;
  const [showDateRequired, askForDate] = useShortNotice();

  const submit = (event: FormEvent<HTMLFormElement>): void => {
    if (!handleFormValidation(event)) return;
    if (birthday) {
      // A number typed into the form stays apart as unverifiedNhsNumber. With no nhsNumber given
      // and "943 476 5919" typed, the record has an empty nhsNumber and the typed text, spaces
      // included.
      onSubmit(detailsFromForm(new FormData(event.currentTarget), birthday, nhsNumber));
    } else {
      // The date is not covered by the validation above, so a missing one gets its own notice and
      // nothing is sent.
      askForDate();
    }
  };

  return (
    <PatientForm id={id} onChange={onEdit} onSubmit={submit}>
      <Warning>
        Creating a patient record by entering the NHS number or completing a search of the Personal Demographics Service
        is the preferred action.
        <Checkbox required className={classes.confirmation}>
          I confirm that I have not been able to find the patient's NHS number but I want to continue to use the system.
        </Checkbox>
      </Warning>
      <NameFields {...initialValue} />
      <ThirdOfRow>
        <DisplayDatePicker
          dob={birthday || null}
          onChange={(date) => onBirthdayChange(date ?? "")}
          showDateRequired={showDateRequired}
        />
      </ThirdOfRow>
      <PostcodeField {...initialValue} placeholder="Enter postcode" />
      <GenderField {...initialValue} />
      <TextField label="ODS Code" name="registeredPracticeOdsCode" placeholder="Enter ODS Code" />
      <TextField label="NHS Number" name="unverifiedNhsNumber" placeholder="Enter NHS Number" />
      <TextField label="GP Code" name="gpCode" placeholder="Enter GP Code" />
      <TextField label="GP Name" name="gpName" placeholder="Enter GP Name" />
      <TextField
        label="Address of GP Organisation"
        name="gpOrganisationAddress"
        placeholder="Enter Address of GP Organisation"
        width="whole"
      />
    </PatientForm>
  );
}
