/*
 * Shows a patient's name, date of birth, NHS number and address as labelled values, leaving out
 * those that are empty. The caller's flags choose the CSS classes; they do not change which values
 * appear.
 */
import type { ReactElement } from "react";
import type { PdsPatient } from "../records/PdsPatient";
import { formatNHSNumber } from "../utils/formatNHSNumber";
import { dateOfBirthLabel } from "../utils/patientDates";
import { classNames } from "../utils/styled";
import classes from "./BookingPatientInfo.module.css";

type BookingPatientInfoProps = Pick<
  PdsPatient,
  "firstName" | "surname" | "dateOfBirth" | "nhsNumber" | "address" | "postalCode"
> & {
  compact?: boolean;
  noBorder?: boolean;
  noMargin?: boolean;
  /**
   * Takes precedence over `compact`, `noBorder` and `className`, which have no effect beside it.
   * `noMargin` still counts, as it belongs to the outer element.
   */
  inline?: boolean;
  className?: string;
};

/** Whom a booking is about. */
export function BookingPatientInfo(props: BookingPatientInfoProps): ReactElement {
  const { firstName, surname, dateOfBirth, nhsNumber, address, postalCode, compact, noBorder, inline } = props;
  const look = inline
    ? classes.inline
    : classNames(compact && classes.compact, noBorder && classes.noBorder, props.className);
  // Either part of the name is enough for its label to appear. The postcode hangs on the address:
  // without an address it is not shown, even when it is known.
  return (
    <div className={classNames(!props.noMargin && classes.indented)}>
      <div className={classNames(classes.patientInfo, look)}>
        <div className={classes.firstLine}>
          {(firstName || surname) && (
            <span>
              <span className={classes.label}>Name:</span> {firstName} {surname?.toUpperCase()}
            </span>
          )}
          {dateOfBirth && (
            <span>
              <span className={classes.label}>DOB:</span> {dateOfBirthLabel(dateOfBirth)}
            </span>
          )}
          {nhsNumber && (
            <span>
              <span className={classes.label}>NHS#: </span>
              {formatNHSNumber(nhsNumber)}
            </span>
          )}
        </div>
        {address && (
          <div>
            <span className={classes.label}>Address: </span>
            {address} {postalCode}
          </div>
        )}
      </div>
    </div>
  );
}
