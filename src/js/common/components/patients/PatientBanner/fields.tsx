/*
 * Draws single labelled fields of the patient banner from the shared blocks. ShortField takes a
 * finished text, while the other two work out from the patient's record what may be shown.
 */
import type { ReactElement } from "react";
import type { PdsPatient } from "../../../records/patients/PdsPatient";
import { formatNHSNumber } from "../../../utils/cases/formatNHSNumber";
import { shownAddress } from "../../../utils/cases/shownAddress";
import { CopyNhsNumber } from "../CopyNhsNumber";
import { AddressFieldBox, FieldBox, PatientInfoValue } from "./blocks";

/** A value that is cut off where there is no room for it. */
export function ShortField({ label, value }: { label: string; value: string }): ReactElement {
  return (
    <FieldBox>
      <div className="name">{label}</div>
      <PatientInfoValue ellipsis title={value}>
        {value}
      </PatientInfoValue>
    </FieldBox>
  );
}

type NhsNumberFieldProps = { label: string; patient: Pick<PdsPatient, "nhsNumber" | "type"> };

/** Only a verified number is shown. */
export function NhsNumberField({ label, patient: { nhsNumber, type } }: NhsNumberFieldProps): ReactElement {
  // The dash and the copy button both hang on this one value. Any type but "Verified", or an empty
  // number, gives the dash and no button.
  const verified = type === "Verified" ? nhsNumber : undefined;
  const shown = verified ? formatNHSNumber(verified) : " - ";
  return (
    <FieldBox>
      <div className="name">{label}</div>
      <PatientInfoValue title={shown}>
        <span className="selectable-text">{shown}</span>
        {verified && <CopyNhsNumber nhsNumber={verified} />}
      </PatientInfoValue>
    </FieldBox>
  );
}

export function AddressField({ patient }: { patient: PdsPatient }): ReactElement | null {
  // Without an address to show the whole field goes, label included, so the row holds no empty
  // box.
  const address = shownAddress(patient);
  if (!address) return null;
  return (
    <AddressFieldBox>
      <div className="name">Address:</div>
      <PatientInfoValue>{address}</PatientInfoValue>
    </AddressFieldBox>
  );
}
