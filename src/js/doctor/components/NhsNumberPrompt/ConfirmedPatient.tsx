/*
 * Shows the patient that was found and hands them to onConfirm when the user agrees. The options
 * decide whether consent is asked for, which changes the title, adds the paragraph with the
 * checkbox and sets what goes out as consented. A restricted patient gets a mark in the title and
 * a tip, and the address shown comes from shownAddress.
 */
import { type ReactElement, useState } from "react";
import { PatientInfo } from "../../../common/components/patients/PatientInfo";
import { trackEvent } from "../../../common/mixpanel";
import type { FoundPatient, NhsNumberPromptOptions, PromptedPatient } from "../../../common/records/dialogs";
import { isRestricted, shownAddress } from "../../../common/utils/cases/shownAddress";
import { ConfirmButtons } from "../cases/ConfirmButtons";
import { ConsentParagraph } from "../patients/ConsentParagraph";
import { SensitiveTip } from "../patients/SensitiveTip";
import classes from "./NhsNumberPrompt.module.css";
import { PromptWindow } from "./PromptWindow";
import { SEARCH_EVENT } from "./searchEvent";

type ConfirmedPatientProps = {
  patient: FoundPatient;
  options: NhsNumberPromptOptions;
  busy: boolean;
  searchesByDetails: boolean;
  onCancel: () => void;
  onClose: () => void;
  onConfirm: (patient: PromptedPatient) => void;
};

/** The prompt once it has found somebody: is this the one? */
export function ConfirmedPatient({
  patient,
  options,
  busy,
  searchesByDetails,
  onCancel,
  onClose,
  onConfirm,
}: ConfirmedPatientProps): ReactElement {
  // Starts as true and changes through the consent paragraph alone, so confirming without touching
  // it hands over consented as true.
  const [consented, setConsented] = useState(true);

  const confirm = (): void => {
    if (searchesByDetails) trackEvent(SEARCH_EVENT);
    // Null says that the question was not put, as distinct from false for a refusal. The patient
    // goes out whole, with both numbers where there is a newer one, though just the newer is
    // shown.
    onConfirm({ ...patient, consented: options.consent ? consented : null });
  };

  return (
    <PromptWindow
      title={`${options.consent ? "Consent" : "Please confirm patient details"}${isRestricted(patient) ? " [SENSITIVE]" : ""}`}
      options={options}
      onClose={onClose}
      footer={<ConfirmButtons busy={busy} cancelLabel={options.cancelLabel} onCancel={onCancel} onConfirm={confirm} />}
    >
      <div className={classes.patient}>
        <PatientInfo
          firstName={patient.firstName}
          surname={patient.surname}
          dateOfBirth={patient.birthday}
          gender={patient.gender}
          nhsNumber={patient.newNhsNumber || patient.nhsNumber}
          type={patient.type}
          address={shownAddress(patient)}
        />
        {isRestricted(patient) && <SensitiveTip />}
        {options.consent && <ConsentParagraph hasNote onChange={setConsented} />}
      </div>
    </PromptWindow>
  );
}
