/*
 * Shows a patient's identity and contact details above the provider and service that a case is
 * addressed to. The patient may come as one stored object or as separate props; both are first
 * brought to one plain person, from which the fields are then read. Rows and labels adapt to what
 * is known, so the contact row is absent when address, phone and email are all empty.
 */
import type { ReactElement } from "react";
import type { PdsPatient } from "../records/patients/PdsPatient";
import { dateOfBirthLabel } from "../utils/cases/patientDates";
import { patientName } from "../utils/cases/patientName";
import { type Persistent, plain } from "../utils/store/persistent";
import { capitalised } from "../utils/texts/capitalised";
import { GENDER_LABELS } from "../utils/texts/genderLabels";
import {
  PatientBannerZone1Col,
  PatientBannerZone2Col,
  PatientInfoValue,
  PhoneFieldBox,
  ProviderInfo,
  ProviderInfoValue,
  ProviderRowLine,
  RowLine,
} from "./patients/PatientBanner/blocks";
import { AddressField, NhsNumberField, ShortField } from "./patients/PatientBanner/fields";

export { dateOfBirthLabel };

type PatientFields = PdsPatient & { dob?: string };

type PatientInfoOtherProps = PatientFields & {
  /** The patient as the store holds it; otherwise the fields are given one by one. */
  patient?: Persistent<PdsPatient>;
  hospital?: string;
  service?: string;
  pathway?: string | null;
};

/** Who a case is about, and whom it is addressed to. */
export function PatientInfoOther({
  patient,
  hospital,
  service,
  pathway,
  ...fields
}: PatientInfoOtherProps): ReactElement {
  // The two sources are not merged: once a stored patient is given, separately passed patient
  // fields are ignored.
  const person: PatientFields = patient ? plain<PatientFields>(patient) : fields;
  // Where both dates are present, dob wins over dateOfBirth. A gender that is missing or has no
  // label is shown as empty text, not as its raw code.
  const { firstName, surname, dob, dateOfBirth, gender, address, phoneNumber, email } = person;
  return (
    <div>
      <PatientBannerZone1Col>
        <RowLine>
          <ShortField label="Name:" value={patientName(capitalised(firstName), surname)} />
          <ShortField label="DOB:" value={dateOfBirthLabel(dob || dateOfBirth)} />
          <ShortField label="Gender:" value={GENDER_LABELS[gender ?? ""] ?? ""} />
          <NhsNumberField label="NHS number:" patient={person} />
        </RowLine>
      </PatientBannerZone1Col>
      {(address || phoneNumber || email) && (
        <PatientBannerZone1Col>
          <RowLine>
            <AddressField patient={person} />
            {(phoneNumber || email) && (
              <PhoneFieldBox>
                <div className="name">{contactLabel(phoneNumber, email)}</div>
                <PatientInfoValue>{[phoneNumber, email].filter(Boolean).join(" ")}</PatientInfoValue>
              </PhoneFieldBox>
            )}
          </RowLine>
        </PatientBannerZone1Col>
      )}
      <PatientBannerZone2Col>
        <ProviderRowLine>
          <Addressee label="Provider:" name={hospital} />
          <Addressee label="Service:" name={service} />
          {pathway && <Addressee label="Pathway:" name={pathway} />}
        </ProviderRowLine>
      </PatientBannerZone2Col>
    </div>
  );
}

/**
 * Called only when at least one of the two is present, so a missing phone number means that there
 * is an email. With "07700900123" and "a@b" the label is "Phone and email:", with the number alone
 * "Phone:".
 */
function contactLabel(phoneNumber: string | undefined, email: string | undefined): string {
  if (!phoneNumber) return "Email:";
  return email ? "Phone and email:" : "Phone:";
}

function Addressee({ label, name }: { label: string; name?: string }): ReactElement {
  return (
    <ProviderInfo leftAligned>
      {label} <ProviderInfoValue>{name}</ProviderInfoValue>
    </ProviderInfo>
  );
}
