/*
 * Draws the dark banner that names a patient, with a second zone for address and contact details
 * unless `hideZone2` is set. PatientBanner first settles on one source of fields, then hands that
 * person to the field components. ContactDetails decides between plain text and a button; a button
 * dispatches an action that brings up the number.
 */
import type { ReactElement, ReactNode } from "react";
import { UIActions } from "../../../actions/UIActions";
import type { PdsPatient } from "../../../records/patients/PdsPatient";
import { dateOfBirthLabel } from "../../../utils/cases/patientDates";
import { patientName } from "../../../utils/cases/patientName";
import type { Dispatch } from "../../../utils/store/buildActions";
import { type Persistent, plain } from "../../../utils/store/persistent";
import { capitalised } from "../../../utils/texts/capitalised";
import { GENDER_LABELS } from "../../../utils/texts/genderLabels";
import { html } from "../../../utils/texts/markup";
import { FieldBox, PatientBannerZone1Col, PatientInfoValue, PhoneFieldBox, RowLine } from "./blocks";
import { AddressField, NhsNumberField, ShortField } from "./fields";
import classes from "./PatientBanner.module.css";

/**
 * A caller may give the date of birth as `dob`, which then goes before `dateOfBirth`.
 */
type PatientFields = PdsPatient & { dob?: string };

export type PatientBannerProps = PatientFields & {
  /** The patient as the store holds it; otherwise the fields are given one by one. */
  patient?: Persistent<PdsPatient>;
  /** Needed to reveal a number from the record. */
  dispatch?: Dispatch;
  /** Leave the address and contact details out. */
  hideZone2?: boolean;
};

const { ShowConfirmation, SyncAndShowPatientPhone } = UIActions.Actions;

/** Who the case is about. */
export function PatientBanner({ patient, dispatch, hideZone2, ...fields }: PatientBannerProps): ReactElement {
  // The two sources are not merged: once `patient` is given, fields passed one by one are ignored.
  const person: PatientFields = patient ? plain<PatientFields>(patient) : fields;
  // A surname goes first, in capitals and with a comma, as in "SMITH, " before the first name.
  // Without one the first name stands alone, and with neither the field is dropped if the result
  // is empty.
  const name = person.surname
    ? `${person.surname.toUpperCase()}, ${capitalised(person.firstName)}`.trimEnd()
    : capitalised(person.firstName);
  const born = dateOfBirthLabel(person.dob ?? person.dateOfBirth);
  const { address, phoneNumber, interactionPhone, email, pdsPhone } = person;

  return (
    <>
      <PatientBannerZone1Col data-patient={patientName(person.firstName, person.surname)}>
        <RowLine>
          {name && (
            <FieldBox>
              <div className="name">Name:</div>
              <PatientInfoValue title={name}>{name}</PatientInfoValue>
            </FieldBox>
          )}
          <ShortField label="Born:" value={born} />
          {person.gender && <ShortField label="Gender:" value={GENDER_LABELS[person.gender] ?? ""} />}
          {person.nhsNumber && <NhsNumberField label="NHS Number:" patient={person} />}
        </RowLine>
      </PatientBannerZone1Col>
      {!hideZone2 && (address || phoneNumber || interactionPhone || email || pdsPhone) && (
        <PatientBannerZone1Col>
          <RowLine>
            <AddressField patient={person} />
            <ContactDetails person={person} dispatch={dispatch} />
          </RowLine>
        </PatientBannerZone1Col>
      )}
    </>
  );
}

/**
 * A number that somebody typed in is revealed from the record; one from the national record is fetched afresh
 * first. Only a plain number is written on the banner.
 */
export function ContactDetails({
  person,
  dispatch,
  keepsLabel,
}: {
  person: PatientFields;
  dispatch?: Dispatch;
  /** Where nothing is known, too. */
  keepsLabel?: boolean;
}): ReactElement | null {
  const { phoneNumber, interactionPhone, email, pdsPhone, ifManualPatientPhoneNumber: typedIn } = person;
  // Unlike the banner's name this has no comma, as it is used in the dialog's title and in the
  // request.
  const fullName = `${(person.surname ?? "").toUpperCase()} ${capitalised(person.firstName)}`;
  // The two flags can't both be true, since one needs `typedIn` and the other its absence. With
  // both numbers present and `typedIn` set, only the typed number gets a button.
  const hasTypedNumber = Boolean(interactionPhone && typedIn);
  const hasNationalNumber = Boolean(pdsPhone && dispatch && !typedIn);
  // `keepsLabel` skips this exit, so the label stays even with nothing beside it.
  if (!keepsLabel && !phoneNumber && !email && !hasTypedNumber && !hasNationalNumber) return null;

  // The number is already in `person`, so the dialog opens without a request. It only informs,
  // hence no Cancel.
  const showTypedNumber = (): void => {
    dispatch?.(
      ShowConfirmation({
        title: `Contact number for ${fullName}`,
        message: html`<div class="phone-number">${interactionPhone}</div>`,
        hideCancel: true,
        okLabel: "Done",
        okStyle: "danger",
      }),
    );
  };
  // The button for this is drawn only when `dispatch` is there. The record's number travels as
  // `phoneNumber`, together with the NHS number of the patient it belongs to.
  const fetchNationalNumber = (): void => {
    dispatch?.(SyncAndShowPatientPhone({ fullName, phoneNumber: pdsPhone, nhsNumber: person.nhsNumber }));
  };

  // The email follows the same condition as the plain number: if `interactionPhone` or `pdsPhone`
  // is set, neither is written out.
  return (
    <PhoneFieldBox>
      <div className="name">Contact details:</div>
      <PatientInfoValue className={classes.contact}>
        {hasTypedNumber && (
          <ContactThumbnail onClick={showTypedNumber}>
            <PhoneImg />
          </ContactThumbnail>
        )}
        {hasNationalNumber && (
          <ContactThumbnail onClick={fetchNationalNumber}>
            <PhoneImg />
          </ContactThumbnail>
        )}
        {!interactionPhone && !pdsPhone && [phoneNumber, email].filter(Boolean).join(" ")}
      </PatientInfoValue>
    </PhoneFieldBox>
  );
}

/**
 * `type="button"` keeps a click from submitting a form around the banner.
 */
export function ContactThumbnail({ onClick, children }: { onClick: () => void; children: ReactNode }): ReactElement {
  return (
    <button type="button" className={classes.thumbnail} onClick={onClick}>
      {children}
    </button>
  );
}

/**
 * The icon has no text, so its label is what gives the button around it an accessible name.
 */
export function PhoneImg(): ReactElement {
  return <i className="fa fa-phone" role="img" aria-label="Show the contact number" />;
}
