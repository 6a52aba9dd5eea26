/*
 * Lists a patient's personal details as label and value pairs. Values are passed as children to
 * Detail, which puts "<N/A>" in place of anything falsy, so a value that should stay blank or show
 * a dash has to be a non-empty string. The number of a verified patient is a button that starts a
 * case through onCreateCase.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import type { PatientRecord } from "../../../../common/records/patients/PatientRecord";
import { dateOfBirthLabel } from "../../../../common/utils/cases/patientDates";
import { classNames } from "../../../../common/utils/screen/styled";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { RECORD_GENDER_LABELS } from "../../../../common/utils/texts/genderLabels";
import classes from "./DoctorPatientRecordPanel.module.css";

type PatientDetailsProps = { record: Persistent<PatientRecord>; onCreateCase: () => void };

export function PatientDetails({ record, onCreateCase }: PatientDetailsProps): ReactElement {
  // May hold the text "null", which counts as no gender and ends as "<N/A>". A gender without a
  // label becomes a single space, which is truthy and so leaves the place blank: "notstated" reads
  // "Not Stated", an unknown code reads as nothing.
  const gender = record.get("gender");
  const dateOfBirth = record.get("dateOfBirth");
  return (
    <div className={classes.record}>
      <Detail label="NHS Number :" wide>
        {record.getIn(["patient", "type"]) === "Verified" ? (
          <Button type="link" className={classes.nhsNumber} title="Start a new case" onClick={onCreateCase}>
            {record.get("nhsNumber")}
          </Button>
        ) : (
          " - "
        )}
      </Detail>
      <Detail label="First Name : ">{record.get("firstName")}</Detail>
      <Detail label="Surname : ">{record.get("surname")}</Detail>
      <Detail label="Gender : ">{gender && gender !== "null" && (RECORD_GENDER_LABELS[gender] ?? " ")}</Detail>
      <Detail label="Date Of Birth : ">{dateOfBirth && dateOfBirthLabel(dateOfBirth)}</Detail>
      <Detail label="Address : " wide>
        {record.get("address")}
      </Detail>
    </div>
  );
}

/**
 * Falsy children, such as undefined, false or an empty text, give way to "<N/A>".
 */
function Detail({ label, wide, children }: { label: string; wide?: boolean; children: ReactNode }): ReactElement {
  return (
    <div className={classNames(wide && classes.wide)}>
      <span className={classes.label}>{label}</span>
      {children || "<N/A>"}
    </div>
  );
}
