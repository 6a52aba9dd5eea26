/*
 * Lays out two cards of labelled values: the first says who the patient is, the second what the
 * screen is about. Each value is tested before its Field is drawn, so a missing one leaves no
 * label behind. The class names are worked out once at the top and shared by the cards, except
 * that `inline` gives the first card a look of its own.
 */
import type { CSSProperties, ReactElement, ReactNode } from "react";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import { formatNHSNumber } from "../../utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import { patientName } from "../../utils/cases/patientName";
import { classNames } from "../../utils/screen/styled";
import { RECORD_GENDER_LABELS } from "../../utils/texts/genderLabels";
import classes from "./PatientInfo.module.css";

/**
 * The default for `type` fills in only for undefined; any other value than "Verified", null
 * included, hides the NHS number.
 */
type PatientInfoProps = Pick<
  PdsPatient,
  "firstName" | "surname" | "dateOfBirth" | "nhsNumber" | "type" | "gender" | "address" | "postalCode"
> & {
  /**
   * Shown only when there is no pathway.
   */
  speciality?: string;
  pathway?: string;
  triageHub?: string;
  /**
   * Both dates are printed as they come, unlike the date of birth, so the caller has to format
   * them.
   */
  caseDate?: string;
  bookDate?: string;
  compact?: boolean;
  /**
   * Concerns the first card only, which then takes neither `compact`, `noBorder` nor `className`;
   * the second keeps them.
   */
  inline?: boolean;
  noBorder?: boolean;
  pathwayAsButton?: boolean;
  /** An extra class for the cards. */
  className?: string;
  /**
   * Goes on the container around both cards.
   */
  style?: CSSProperties;
  /** For the first card. */
  childStyle?: CSSProperties;
};

/**
 * Whom a screen is about, and below that what for, as labelled values. Without a `type` the NHS number is taken for a
 * verified one.
 */
export function PatientInfo({
  firstName,
  surname,
  dateOfBirth,
  nhsNumber,
  type = "Verified",
  gender,
  address,
  postalCode,
  speciality,
  pathway,
  triageHub,
  caseDate,
  bookDate,
  compact,
  inline,
  noBorder,
  pathwayAsButton,
  className,
  style,
  childStyle,
}: PatientInfoProps): ReactElement {
  const name = patientName(firstName, surname);
  const cardClass = classNames(
    classes.patientInfo,
    compact && classes.compact,
    noBorder && classes.noBorder,
    className,
  );
  // Despite the flag's name, speciality and triage hub get this look as well as the pathway.
  // Undefined leaves the span without a class.
  const pill = pathwayAsButton ? classes.pathway : undefined;
  // Keeps the postcode from being printed twice. For an address ending in "ZZ1 1ZZ" and the same
  // postcode this is empty; if the address lacks it, it is added behind. The comparison is exact,
  // so "ZZ11ZZ" would count as missing. With no address at all the postcode gets a field of its
  // own instead.
  const missingPostalCode = postalCode && !address?.includes(postalCode) ? postalCode : "";

  return (
    <div className={classes.patientInfoContainer} style={style}>
      <div className={inline ? classNames(classes.patientInfo, classes.inline) : cardClass} style={childStyle}>
        {name && <Field label="Name:">{name}</Field>}
        {dateOfBirth && (
          <Field label="DOB:" className={classes.dob}>
            {dateOfBirthLabel(dateOfBirth)}
          </Field>
        )}
        {nhsNumber && type === "Verified" && (
          <Field label="NHS#: " className={classes.nhsNumber}>
            {formatNHSNumber(nhsNumber)}
          </Field>
        )}
        {gender && <Field label="Gender:">{RECORD_GENDER_LABELS[gender]}</Field>}
        {address && (
          <Field label="Address: " className={classes.address}>
            {address} {missingPostalCode}
          </Field>
        )}
        {!address && postalCode && <Field label="Post Code: ">{postalCode}</Field>}
      </div>
      <div className={cardClass}>
        {speciality && !pathway && (
          <Field label="Speciality: ">
            <span className={pill}>{speciality}</span>
          </Field>
        )}
        {pathway && (
          <Field label="Pathway: ">
            <span className={pill}>{pathway}</span>
          </Field>
        )}
        {triageHub && (
          <Field label="Triage Hub: ">
            <span className={pill}>{triageHub}</span>
          </Field>
        )}
        {caseDate && <Field label="Case Date: ">{caseDate}</Field>}
        {bookDate && (
          <Field label="Book Date: ">
            <span className={classes.bookDate}>{bookDate}</span>
          </Field>
        )}
      </div>
    </div>
  );
}

/**
 * Draws its label whatever the children are, so callers must test the value first.
 */
function Field({
  label,
  className,
  children,
}: {
  label: string;
  className?: string;
  children: ReactNode;
}): ReactElement {
  return (
    <div className={classNames(classes.field, className)}>
      <span className={classes.label}>{label}</span>
      {children}
    </div>
  );
}
