/*
 * Draws the banner that names the patient of a case: name, date of birth, gender and NHS number in
 * one block, address and contact details in a second. Everything comes from the patient record
 * inside the case, and without such a record nothing is drawn. The optional dispatch is only
 * handed on to the contact details, so the banner can also be rendered without a store.
 */
import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import { shownAddress } from "../../utils/cases/shownAddress";
import { verifiedNumber } from "../../utils/cases/verifiedNumber";
import type { Dispatch } from "../../utils/store/buildActions";
import { GENDER_LABELS } from "../../utils/texts/genderLabels";
import { CopyNhsNumber } from "../patients/CopyNhsNumber";
import { ContactDetails } from "../patients/PatientBanner";
import { FieldBox, PatientBannerZone1Col, PatientInfoValue, RowLine } from "../patients/PatientBanner/blocks";

/** Whose case it is, above its history. */
export function PageHeader({ call, dispatch }: { call: CaseRecord; dispatch?: Dispatch }): ReactElement | null {
  const patient = call.patient?.patientRecord;
  if (!patient) return null;
  const { fullName, dateOfBirth, gender } = patient;
  // When this is missing, the box still stands with a dash and the copy button is left out, since
  // there is nothing to copy.
  const nhsNumber = verifiedNumber(call);
  // A pair whose value is empty gets no box at all, unlike the NHS number below. The date is
  // tested before it is formatted, so a missing one stays missing.
  const fields: [label: string, value: string | undefined][] = [
    ["NAME:", fullName],
    ["DOB:", dateOfBirth && dateOfBirthLabel(dateOfBirth)],
    ["Gender:", GENDER_LABELS[gender ?? ""]],
  ];
  return (
    <>
      <PatientBannerZone1Col>
        <RowLine style={{ flexWrap: "wrap" }}>
          {fields.map(
            ([label, value]) =>
              value && (
                <FieldBox key={label}>
                  <div className="name">{label}</div>
                  <PatientInfoValue>{value}</PatientInfoValue>
                </FieldBox>
              ),
          )}
          <FieldBox>
            <div className="name">NHS NO:</div>
            <PatientInfoValue>
              <span className="selectable-text">{nhsNumber ?? "-"}</span>
              {nhsNumber && <CopyNhsNumber nhsNumber={nhsNumber} />}
            </PatientInfoValue>
          </FieldBox>
        </RowLine>
      </PatientBannerZone1Col>
      <PatientBannerZone1Col>
        <RowLine>
          <FieldBox>
            <div className="name">ADDRESS:</div>
            <PatientInfoValue>{shownAddress(patient)}</PatientInfoValue>
          </FieldBox>
          <ContactDetails person={patient} dispatch={dispatch} />
        </RowLine>
      </PatientBannerZone1Col>
    </>
  );
}
