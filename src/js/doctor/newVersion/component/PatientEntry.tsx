/*
 * Shows one patient as a list item that is a single button. Its onSelect is not told which patient
 * was pressed, so the caller has to bind that for each entry; a missing or empty address leaves
 * out its line.
 */
import type { ReactElement } from "react";
import { formatNHSNumber } from "../../../common/utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../../common/utils/cases/patientDates";
import classes from "./PatientEntry.module.css";

type PatientEntryProps = {
  name?: string;
  dateOfBirth?: string;
  nhsNumber?: string;
  address?: string;
  onSelect: () => void;
};

/** One of several patients to choose from. */
export function PatientEntry({ name, dateOfBirth, nhsNumber, address, onSelect }: PatientEntryProps): ReactElement {
  return (
    <li>
      <button type="button" className={classes.entry} onClick={onSelect}>
        <b>{name}</b>
        <span>DOB: {dateOfBirthLabel(dateOfBirth)}</span>
        <span>NHS number: {formatNHSNumber(nhsNumber)}</span>
        {address && <span>Address: {address}</span>}
      </button>
    </li>
  );
}
