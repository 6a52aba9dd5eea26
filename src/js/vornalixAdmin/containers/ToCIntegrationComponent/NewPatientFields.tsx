/*
 * Renders the fields for a patient who is typed in by hand, below the limitations and a checkbox
 * to accept them. It keeps no state: each field hands a whole new patient to `onChange`, and the
 * acceptance goes out separately through `onAccept`. Completeness is not checked here but by the
 * dialog around the fields, when it is submitted.
 */
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { DateField } from "../../../common/components/controls/DateField";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { SUPPORT_EMAIL } from "../../../common/utils/server/settings";
import { ISO_DATE, SHOWN_DATE } from "../../../common/utils/times/dates";
import { SettingText } from "../SettingText";
import type { TestPatient } from "./PatientInfo";
import classes from "./ToCIntegrationComponent.module.css";

/** As practices tell them apart. */
const GENDERS = [
  { value: "", label: "- not entered -" },
  { value: "male", label: "Male (including trans man)" },
  { value: "female", label: "Female (including trans woman)" },
  { value: "indeterminate", label: "Non-binary" },
  { value: "unknown", label: "Not Stated (Person asked but declined to provide a response)" },
];

type NewPatientFieldsProps = {
  /**
   * An empty string stands for a field that is not filled in, the date and the gender included.
   */
  patient: TestPatient;
  onChange: (patient: TestPatient) => void;
  /**
   * Kept apart from the patient, since it belongs to the act of entering one and not to the
   * record.
   */
  accepted: boolean;
  onAccept: (accepted: boolean) => void;
};

/** Somebody who need not exist, and what it means to enter a patient by hand. */
export function NewPatientFields({ patient, onChange, accepted, onAccept }: NewPatientFieldsProps): ReactElement {
  // Copies the patient of this render and replaces the named fields alone. A change of `{ gender:
  // "male" }` keeps the names and the date, and also the NHS number, for which there is no field
  // here.
  const change = (fields: Partial<TestPatient>): void => onChange({ ...patient, ...fields });
  // Takes only the three keys that are plain text; the date and the gender need controls of their
  // own.
  const text = (name: "firstName" | "lastName" | "postalCode", label: string, placeholder: string): ReactElement => (
    <SettingText
      label={label}
      required
      placeholder={placeholder}
      value={patient[name]}
      onChange={(typed) => change({ [name]: typed })}
    />
  );
  // The date is kept as text in `ISO_DATE` and shown in `SHOWN_DATE`: it is parsed strictly on its
  // way into the field and formatted on its way out, and a cleared date becomes "" again. The
  // first gender has the value "", so picking it leaves that field unfilled.
  return (
    <div className={classes.fields}>
      <div className={classes.wide}>
        <p className={classes.limitation}>
          <i className="fa fa-exclamation-circle" aria-hidden="true" />
          <span>
            Manually creating a patient record(rather than using the NHS Personal Demographics Service) limits the
            ability for Vornalix to communicate with other NHS systems, including eRS, for example. It is therefore
            preferable for you to create a patient record using the NHS Personal Demographics Service within Vornalix.
            To do this, press cancel below. If you have any issues please contact us at{" "}
            <a href={`mailto:${SUPPORT_EMAIL}`}>{SUPPORT_EMAIL}</a>.
          </span>
        </p>
        <Checkbox checked={accepted} onChange={({ target }) => onAccept(target.checked)}>
          <b>
            Confirm that you acknowledge the above limitations and want to continue to create a patient record manually
          </b>
        </Checkbox>
      </div>
      {text("firstName", "First Name ", "Enter first name")}
      {text("lastName", "Last Name", "Enter last name")}
      <LabelledField label="Date of birth" required>
        {(id) => (
          <DateField
            id={id}
            format={SHOWN_DATE}
            placeholder={SHOWN_DATE}
            toBeSent
            value={patient.dob ? dayjs(patient.dob, ISO_DATE, true) : null}
            onChange={(day) => change({ dob: day?.format(ISO_DATE) ?? "" })}
          />
        )}
      </LabelledField>
      {text("postalCode", "Postal Code", "Enter postcode")}
      <LabelledField label="Gender" required>
        {(id) => (
          <PlainSelect id={id} options={GENDERS} value={patient.gender} onChange={(gender) => change({ gender })} />
        )}
      </LabelledField>
    </div>
  );
}
