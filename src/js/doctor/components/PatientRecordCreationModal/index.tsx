// No page shows this dialog. The one of the same name in `doctor/newVersion/component` is in use.

import { type ReactElement, useId, useState } from "react";
import type { PatientCreation } from "../../../common/records/cases/NewCall";
import type { NewPatientDetails } from "../../../common/records/patients/NewPatientDetails";
import { isRestricted, shownAddress } from "../../../common/utils/cases/shownAddress";
import { plain } from "../../../common/utils/store/persistent";
import type { PatientRecordCreationModalProps } from "../../newVersion/component/PatientRecordCreationModal";
import { CreationDialog } from "../../newVersion/component/PatientRecordCreationModal/CreationDialog";
import {
  addressOf,
  detailsFromRegister,
} from "../../newVersion/component/PatientRecordCreationModal/newPatientDetails";
import { usePatientCreation } from "../../newVersion/component/PatientRecordCreationModal/usePatientCreation";
import { ConfirmationForm } from "./ConfirmationForm";
import { DetailsForm } from "./DetailsForm";

type ConfirmedCreationProps = Omit<PatientRecordCreationModalProps, "onSubmit"> & {
  /** Ends once the server has answered; the owner takes the dialog away when there is a record. */
  onSubmit: (details: NewPatientDetails) => Promise<void>;
};

/** Makes a patient record once the referrer has confirmed the details and the patient's consent. */
export function PatientRecordCreationModal({
  initialValue,
  busy = false,
  onSubmit,
  onCancel,
  ...register
}: ConfirmedCreationProps): ReactElement {
  const detailsId = useId();
  const confirmationId = useId();
  const [opening] = useState(() => plain<PatientCreation>(initialValue));
  const [toConfirm, setToConfirm] = useState<{ record: NewPatientDetails; shown: NewPatientDetails } | null>(null);
  const { nhsNumber } = register;
  const { setBirthday, ...creation } = usePatientCreation({
    ...register,
    // Whoever could not be confirmed in a referral is typed in here, too.
    opening: { ...opening, fromErs: false },
    onFound: (patient) => {
      const record = recordOf(detailsFromRegister(patient), nhsNumber);
      const postalCode = isRestricted(patient) ? undefined : patient.postalCode;
      setToConfirm({ record, shown: { ...record, address: shownAddress(patient), postalCode } });
    },
  });
  const isTyped = creation.step === "byHand";

  const review = (details: NewPatientDetails): void => {
    const record = recordOf(details, nhsNumber);
    setToConfirm({ record, shown: record });
  };
  const confirm = async (record: NewPatientDetails): Promise<void> => {
    await onSubmit(record);
    // Still here, so there is no record: what was typed can be corrected.
    if (isTyped) setToConfirm(null);
  };

  return (
    <CreationDialog
      {...creation}
      step={toConfirm ? "confirming" : creation.step}
      formId={toConfirm ? confirmationId : detailsId}
      nhsNumber={nhsNumber}
      busy={busy}
      onCancel={onCancel}
    >
      {isTyped && (
        <div hidden={toConfirm !== null}>
          <DetailsForm
            id={detailsId}
            nhsNumber={nhsNumber}
            birthday={creation.birthday}
            initialValue={opening.initialValue ?? {}}
            onBirthdayChange={setBirthday}
            onSubmit={review}
          />
        </div>
      )}
      {toConfirm && (
        <ConfirmationForm id={confirmationId} patient={toConfirm.shown} onConfirm={() => confirm(toConfirm.record)} />
      )}
    </CreationDialog>
  );
}

/** Always of the same fields, and with the number that the case is about. */
function recordOf(details: NewPatientDetails, nhsNumber?: string | null): NewPatientDetails {
  const { firstName, surname, gender, birthday, postalCode, registeredPracticeOdsCode } = details;
  return {
    ...addressOf(details),
    firstName,
    surname,
    gender,
    birthday,
    postalCode,
    registeredPracticeOdsCode,
    nhsNumber: nhsNumber ?? "",
  };
}
