/*
 * Shows a patient in two rows: name, date of birth and NHS number in the first, the address in the
 * second. PatientStrip decides which values are there and Info gives them their common look. The
 * second row is left out as a whole when there is no address.
 */
import type { ReactElement, ReactNode } from "react";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import { patientName } from "../../utils/cases/patientName";
import { classNames } from "../../utils/screen/styled";
import { CopyNhsNumber } from "./CopyNhsNumber";
import classes from "./PatientStrip.module.css";

/**
 * The date comes from `birthday` here, not from `dateOfBirth` as in the banner.
 */
type PatientStripProps = Pick<PdsPatient, "firstName" | "surname" | "birthday" | "nhsNumber" | "type" | "address">;

/** A looked-up patient in one strip; a phone shows the dialog without it. */
export function PatientStrip({
  firstName,
  surname,
  birthday,
  nhsNumber,
  type,
  address,
}: PatientStripProps): ReactElement {
  const name = patientName(firstName, surname);
  // An empty birthday is passed through without being formatted, and the field is then dropped by
  // the check on `born`.
  const born = birthday && dateOfBirthLabel(birthday);
  return (
    <div className={classes.patientInfo}>
      <div className={classes.infoContainer}>
        {name && (
          <Info label="Name:" title={name}>
            {name}
          </Info>
        )}
        {born && (
          <Info label="DOB:" title={born} larger>
            {born}
          </Info>
        )}
        {nhsNumber && (
          <Info label="NHS number:" title={nhsNumber} larger>
            {type === "Verified" ? (
              <>
                <span className="selectable-text">{nhsNumber}</span>
                <CopyNhsNumber nhsNumber={nhsNumber} />
              </>
            ) : (
              " - "
            )}
          </Info>
        )}
      </div>
      {address && (
        <div className={classes.infoContainer}>
          <Info label="Address:" title={address} className={classes.address}>
            {address}
          </Info>
        </div>
      )}
    </div>
  );
}

/**
 * `title` has to be a plain string, as it becomes the tooltip, while `children` may hold elements
 * such as the copy button.
 */
type InfoProps = { label: string; title: string; larger?: boolean; className?: string; children: ReactNode };

/**
 * `larger` changes the value alone; `className` goes on the box around label and value.
 */
function Info({ label, title, larger, className, children }: InfoProps): ReactElement {
  return (
    <div className={classNames(classes.info, className)} title={title}>
      <span className={classNames(classes.infoLable, "infoLabel")}>{label}</span>
      <span className={classNames(classes.infoValue, larger && classes.larger)}>{children}</span>
    </div>
  );
}
