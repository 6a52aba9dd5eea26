import type { ReactElement } from "react";
import type { PdsPatient } from "../../../records/patients/PdsPatient";
import { formatNHSNumber } from "../../../utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../../utils/cases/patientDates";
import { patientName } from "../../../utils/cases/patientName";
import classes from "./PatientInSight.module.css";

type PatientInSightProps = Pick<PdsPatient, "firstName" | "surname" | "dateOfBirth" | "nhsNumber" | "type">;

/**
 * Whom the text is about that is written further down. It stands right before the element with the patient's banner,
 * lies under that, and stays at the top when the banner has gone.
 */
export function PatientInSight(patient: PatientInSightProps): ReactElement {
  const { firstName, surname, dateOfBirth, nhsNumber, type } = patient;
  return (
    // The banner has told it already.
    <div className={classes.place} aria-hidden="true">
      <div className={classes.strip} data-testid="patientInSight">
        <b>{patientName(firstName, surname)}</b>
        <span>Born {dateOfBirthLabel(dateOfBirth)}</span>
        {type === "Verified" && <span>NHS {formatNHSNumber(nhsNumber)}</span>}
      </div>
    </div>
  );
}
