/*
 * Shows the patient of a row in a table: name with date of birth and number, or one of the latter
 * two alone. The name cell takes rows of different kinds and so reads them by field name, while
 * the other two expect a case.
 */
import type { ReactElement } from "react";
import type { CasePatient } from "../../records/cases/CaseRecord";
import type { Id } from "../../records/people/UserRecord";
import { formatNHSNumber } from "../../utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import { patientName } from "../../utils/cases/patientName";
import type { Holding } from "../../utils/store/holding";
import type { Persistent } from "../../utils/store/persistent";
import type { RowProps } from "../lists/PagedTable/column";
import { Detail, NoValue } from "./blocks";
import classes from "./patientCells.module.css";
import { type AnyRow, type CaseRowProps, fieldOf } from "./rows";

type ShownPerson = Pick<CasePatient, "type" | "fullName" | "firstName" | "surname" | "dateOfBirth">;

/** Who the case is about; an anonymised case goes by the id that the requesting system gave it. */
export function PatientNameCell({ rowData: { raw } }: RowProps<AnyRow>): ReactElement {
  const patient = fieldOf<Persistent<CasePatient>>(raw, "patient");
  // The linked record goes before the patient's own fields, which serve where there is none.
  const person: Holding<ShownPerson> | undefined = patient?.get("patientRecord") ?? patient;
  if (!patient || !person || person.get("type") === "Anonymised") {
    const caseId = fieldOf<Id>(raw, "requesterCaseId");
    // A row without a patient ends here too, so without a case id there is nothing to tell it by.
    if (!caseId) return <NoValue />;
    return (
      <div title={person?.get("fullName")}>
        <i>Anonymised patient</i>
        <br />
        <Detail>Case ID: {caseId}</Detail>
      </div>
    );
  }

  // Asks the patient, not the linked record. For another type this is false, which leaves out both
  // the number and the comma after the date of birth.
  const verifiedNumber = patient.get("type") === "Verified" && formatNHSNumber(patient.get("nhsNumber"));
  return (
    <div title={person.get("fullName")}>
      <div className={classes.name}>{patientName(person.get("firstName"), person.get("surname"))}</div>
      <Detail className={classes.detail}>
        {dateOfBirthLabel(person.get("dateOfBirth"))}
        {verifiedNumber && ", "}
      </Detail>
      <Detail className={classes.detail}>{verifiedNumber}</Detail>
    </div>
  );
}

/**
 * Reads the linked record alone, without the name cell's step back to the patient's own fields.
 */
export function PatientBirthCell({ rowData }: CaseRowProps): ReactElement {
  return <>{dateOfBirthLabel(rowData.raw.get("patient")?.get("patientRecord")?.get("dateOfBirth"))}</>;
}

export function NHSCell({ rowData }: CaseRowProps): ReactElement {
  return <>{rowData.raw.get("patient")?.get("formattedNhsNumber")}</>;
}
