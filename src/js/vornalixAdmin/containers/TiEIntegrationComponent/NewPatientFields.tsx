/*
 * Shows the form for a made-up patient and prepares that patient for sending. The form keeps
 * nothing itself: each control hands back a whole new patient with one field replaced, and the
 * caller holds it. The ODS code is not part of the patient; it is shown disabled, and
 * patientFields adds it at the end.
 */
import type { Dayjs } from "dayjs";
import type { ReactElement } from "react";
import { DateField } from "../../../common/components/controls/DateField";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { TextBox } from "../../../common/components/controls/TextBox";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { SettingText } from "../SettingText";
import classes from "./TiEIntegrationComponent.module.css";

/**
 * Drawn from the values of GENDERS, so a new option there widens this type as well.
 */
type Gender = (typeof GENDERS)[number]["value"];
/**
 * The fields that the text helper can serve, since their values are plain strings.
 */
type TextName = "nhsNumber" | "firstName" | "surname" | "postalCode";

/**
 * The birth date stays a Day.js object, or null, while it is edited. Only patientFields makes it
 * text: 03/02/1980 goes out in that same form, and null as an empty string.
 */
export type TestPatient = Record<TextName, string> & { dob: Dayjs | null; gender: Gender };

/** As the hospitals' engines tell them apart. */
const GENDERS = [
  { value: "", label: "- not entered -" },
  { value: "male", label: "Male (including trans man)" },
  { value: "female", label: "Female (including trans woman)" },
  { value: "nonbinary", label: "Non-binary" },
  { value: "notstated", label: "Not Stated (Person asked but declined to provide a response)" },
] as const;

/**
 * The empty strings and the null all count as not filled in when the connection test checks its
 * required fields.
 */
export const NO_PATIENT: TestPatient = {
  nhsNumber: "",
  firstName: "",
  surname: "",
  dob: null,
  gender: "",
  postalCode: "",
};

/** As they are sent. */
export const patientFields = ({ dob, ...patient }: TestPatient, odsCode: string) => ({
  ...patient,
  dob: dob?.format(SHOWN_DATE) ?? "",
  odsCode,
});

type NewPatientFieldsProps = { odsCode: string; patient: TestPatient; onChange: (patient: TestPatient) => void };

/** Somebody who need not exist. */
export function NewPatientFields({ odsCode, patient, onChange }: NewPatientFieldsProps): ReactElement {
  // Here required only marks the field; the check is made by the dialog that sends. The computed
  // key replaces the one named field, so typing "Ann" as the first name keeps the surname as it
  // was.
  const text = (name: TextName, label: string, required = true): ReactElement => (
    <SettingText
      label={label}
      required={required}
      value={patient[name]}
      onChange={(typed) => onChange({ ...patient, [name]: typed })}
    />
  );
  return (
    <div className={classes.fields}>
      <LabelledField label="ODS Code">{(id) => <TextBox id={id} disabled value={odsCode} />}</LabelledField>
      {text("nhsNumber", "Nhs Number", false)}
      {text("firstName", "First Name")}
      {text("surname", "Surname")}
      <LabelledField label="Date of birth" required>
        {(id) => (
          <DateField
            id={id}
            format={SHOWN_DATE}
            toBeSent
            value={patient.dob}
            onChange={(dob) => onChange({ ...patient, dob })}
          />
        )}
      </LabelledField>
      <LabelledField label="Gender" required>
        {(id) => (
          <PlainSelect<Gender>
            id={id}
            options={[...GENDERS]}
            value={patient.gender}
            onChange={(gender) => onChange({ ...patient, gender })}
          />
        )}
      </LabelledField>
      {text("postalCode", "Postal Code")}
    </div>
  );
}
