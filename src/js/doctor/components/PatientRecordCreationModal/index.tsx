import { type ReactElement, useId, useState } from "react";
import type { PatientCreation } from "../../../common/records/NewCall";
import type { NewPatientDetails } from "../../../common/records/NewPatientDetails";
import { isRestricted, shownAddress } from "../../../common/utils/shownAddress";
import type { PatientRecordCreationModalProps } from "../../newVersion/component/PatientRecordCreationModal";
import { CreationDialog } from "../../newVersion/component/PatientRecordCreationModal/CreationDialog";
import { detailsFromRegister } from "../../newVersion/component/PatientRecordCreationModal/newPatientDetails";
import { usePatientCreation } from "../../newVersion/component/PatientRecordCreationModal/usePatientCreation";
import { ConfirmationForm } from "./ConfirmationForm";
import { DetailsForm } from "./DetailsForm";

/** Makes a patient record once the referrer has confirmed the details and the patient's consent. */
export function PatientRecordCreationModal({
  initialValue,
  busy = false,
  onSubmit,
  onCancel,
  ...register
}: PatientRecordCreationModalProps): ReactElement {
  const formId = useId();
  const [opening] = useState(() => initialValue.toJS() as PatientCreation);
  const [toConfirm, setToConfirm] = useState<{ details: NewPatientDetails; shown: NewPatientDetails } | null>(null);
  const { nhsNumber } = register;
  const { setBirthday, ...creation } = usePatientCreation({
    ...register,
    // Whoever could not be confirmed in a referral is typed in here, too.
    opening: { ...opening, fromErs: false },
    onFound: (patient) => {
      const details = detailsFromRegister(patient);
      const postalCode = isRestricted(patient) ? undefined : patient.postalCode;
      setToConfirm({ details, shown: { ...details, address: shownAddress(patient), postalCode } });
    },
  });

  return (
    <CreationDialog
      {...creation}
      step={toConfirm ? "confirming" : creation.step}
      formId={formId}
      nhsNumber={nhsNumber}
      busy={busy}
      onCancel={onCancel}
    >
      {toConfirm ? (
        <ConfirmationForm id={formId} patient={toConfirm.shown} onConfirm={() => onSubmit(toConfirm.details)} />
      ) : (
        <DetailsForm
          id={formId}
          nhsNumber={nhsNumber}
          birthday={creation.birthday}
          initialValue={opening.initialValue ?? {}}
          onBirthdayChange={setBirthday}
          onSubmit={(details) => setToConfirm({ details, shown: details })}
        />
      )}
    </CreationDialog>
  );
}
