/*
 * Draws a patient's name, date of birth and NHS number on one line and the address below it. Each
 * part is left out together with its label when its value is missing, and the postal code appears
 * only along with an address.
 */
import type { ReactElement } from "react";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import { formatNHSNumber } from "../../utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import { patientName } from "../../utils/cases/patientName";
import { classNames } from "../../utils/screen/styled";
import classes from "./BookingPatientInfo.module.css";

type BookingPatientInfoProps = Pick<
  PdsPatient,
  "firstName" | "surname" | "dateOfBirth" | "nhsNumber" | "type" | "address" | "postalCode"
> & {
  compact?: boolean;
  noBorder?: boolean;
  noMargin?: boolean;
  inline?: boolean;
  className?: string;
};

/** Whom a booking is about. Without a `type` the NHS number is taken for a verified one. */
export function BookingPatientInfo(props: BookingPatientInfoProps): ReactElement {
  // The default applies only when `type` is undefined. With any other value than "Verified", null
  // included, the NHS number is not shown.
  const { firstName, surname, dateOfBirth, nhsNumber, type = "Verified", address, postalCode } = props;
  const { compact, noBorder, inline } = props;
  const name = patientName(firstName, surname);
  // `inline` takes precedence: with it `compact`, `noBorder` and `className` have no effect.
  // Without it these three add up.
  const look = inline
    ? classes.inline
    : classNames(compact && classes.compact, noBorder && classes.noBorder, props.className);
  // The margin belongs to the outer element, so `noMargin` works with each look, the inline one
  // too.
  return (
    <div className={classNames(!props.noMargin && classes.indented)}>
      <div className={classNames(classes.patientInfo, look)}>
        <div className={classes.firstLine}>
          {name && (
            <span>
              <span className={classes.label}>Name:</span> {name}
            </span>
          )}
          {dateOfBirth && (
            <span>
              <span className={classes.label}>DOB:</span> {dateOfBirthLabel(dateOfBirth)}
            </span>
          )}
          {nhsNumber && type === "Verified" && (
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
