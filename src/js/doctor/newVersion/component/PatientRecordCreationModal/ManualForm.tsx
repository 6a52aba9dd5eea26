import { Input, type InputProps } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import { FOCUS_FIRST } from "../../../../common/components/Dialog";
import { LabelledField } from "../../../../common/components/LabelledField";
import { PlainSelect } from "../../../../common/components/PlainSelect";
import { Statement } from "../../../../common/components/Statement";
import type { PatientCreation } from "../../../../common/records/NewCall";
import type { NewPatientDetails } from "../../../../common/records/NewPatientDetails";
import { handleFormValidation } from "../../../../common/utils/handleFormValidation";
import { classNames } from "../../../../common/utils/styled";
import { DisplayDatePicker } from "../PatientSearchDetails";
import { useShortNotice } from "../useShortNotice";
import { detailsFromForm } from "./newPatientDetails";
import classes from "./PatientRecordCreationModal.module.css";

const GENDERS = [
  { value: "", label: "- not entered -" },
  { value: "male", label: "Male (including trans man)" },
  { value: "female", label: "Female (including trans woman)" },
  { value: "nonbinary", label: "Non-binary" },
  { value: "other", label: "Other (not listed)" },
  { value: "notstated", label: "Not Stated (Person asked but declined to provide a response)" },
];

const TRIMMED = { required: true, pattern: "\\S(.*\\S)?", title: "Without a blank at the beginning or end" };

type ManualFormProps = {
  id: string;
  nhsNumber?: string | null;
  /** DD/MM/YYYY. */
  birthday: string;
  initialValue: NonNullable<PatientCreation["initialValue"]>;
  onBirthdayChange: (birthday: string) => void;
  onSubmit: (details: NewPatientDetails) => void;
};

/** A patient's details as the referrer knows them. */
export function ManualForm(props: ManualFormProps): ReactElement {
  const { id, nhsNumber, birthday, initialValue, onBirthdayChange, onSubmit } = props;
  const [gender, setGender] = useState(initialValue.gender ?? "");
  const [showDateRequired, askForDate] = useShortNotice();

  const submit = (event: FormEvent<HTMLFormElement>): void => {
    if (!handleFormValidation(event)) return;
    if (birthday) {
      onSubmit(detailsFromForm(new FormData(event.currentTarget), birthday, nhsNumber));
    } else {
      askForDate();
    }
  };

  return (
    <form id={id} {...FOCUS_FIRST} className={classes.form} onSubmit={submit}>
      <div className={classes.warning}>
        <i className="fa fa-exclamation-triangle" aria-hidden="true" />
        <div>
          Creating a patient record by entering the NHS number or completing a search of the Personal Demographics
          Service is the preferred action.
          <Statement required className={classes.confirmation}>
            I confirm that I have not been able to find the patient's NHS number but I want to continue to use the
            system.
          </Statement>
        </div>
      </div>
      <TextField
        label="First Name"
        name="firstName"
        placeholder="Enter first name"
        {...TRIMMED}
        maxLength={30}
        defaultValue={initialValue.firstName}
      />
      <TextField
        label="Surname"
        name="surname"
        placeholder="Enter surname"
        {...TRIMMED}
        maxLength={30}
        defaultValue={initialValue.surname}
      />
      <div className={classes.third}>
        <DisplayDatePicker
          dob={birthday || null}
          onChange={(date) => onBirthdayChange(date ?? "")}
          showDateRequired={showDateRequired}
        />
      </div>
      <TextField
        label="Post Code"
        name="postalCode"
        placeholder="Enter postcode"
        {...TRIMMED}
        title="This field is required"
        maxLength={10}
        defaultValue={initialValue.postcode}
        className={classes.third}
      />
      <div className={classes.third}>
        <LabelledField label="Gender" required>
          {(fieldId) => (
            <PlainSelect
              id={fieldId}
              name="gender"
              className={classes.gender}
              required
              options={GENDERS}
              value={gender}
              onChange={setGender}
            />
          )}
        </LabelledField>
      </div>
      <TextField label="ODS Code" name="registeredPracticeOdsCode" placeholder="Enter ODS Code" />
      <TextField label="NHS Number" name="unverifiedNhsNumber" placeholder="Enter NHS Number" />
      <TextField label="GP Code" name="gpCode" placeholder="Enter GP Code" />
      <TextField label="GP Name" name="gpName" placeholder="Enter GP Name" />
      <TextField
        label="Address of GP Organisation"
        name="gpOrganisationAddress"
        placeholder="Enter Address of GP Organisation"
        className={classes.whole}
      />
    </form>
  );
}

function TextField({ label, className, ...input }: InputProps & { label: string }): ReactElement {
  return (
    <div className={classNames(classes.half, className)}>
      <LabelledField label={label} required={input.required}>
        {(id) => <Input id={id} autoComplete="off" {...input} />}
      </LabelledField>
    </div>
  );
}
