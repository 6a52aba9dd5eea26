/*
 * Puts the register look-up and the typed form into one dialog with a single way out. The hook
 * works from the opening data; a patient it finds goes through detailsFromRegister straight to
 * onSubmit, and ManualForm ends in the same onSubmit. The birthday lives in the hook, so the
 * dialog and the form show one value.
 */
import { type ReactElement, useId, useState } from "react";
import type { PatientCreation } from "../../../../common/records/cases/NewCall";
import type { NewPatientDetails } from "../../../../common/records/patients/NewPatientDetails";
import { type Persistent, plain } from "../../../../common/utils/store/persistent";
import { CreationDialog } from "./CreationDialog";
import { ManualForm } from "./ManualForm";
import { detailsFromRegister } from "./newPatientDetails";
import { type RegisterLookUp, usePatientCreation } from "./usePatientCreation";

export type PatientRecordCreationModalProps = RegisterLookUp & {
  initialValue: Persistent<PatientCreation>;
  busy?: boolean;
  onSubmit: (details: NewPatientDetails) => void;
  onCancel: () => void;
  onClose?: () => void;
};

/**
 * Records a patient whom the referrer could not confirm: from the national register when number and birth date find the
 * patient there, else as the referrer types the details.
 */
export function PatientRecordCreationModal({
  initialValue,
  busy = false,
  onSubmit,
  onCancel,
  onClose,
  ...register
}: PatientRecordCreationModalProps): ReactElement {
  const formId = useId();
  // Converted once: a later change of the initialValue prop has no effect until the dialog is
  // mounted anew.
  const [opening] = useState(() => plain<PatientCreation>(initialValue));
  // One non-empty known detail is enough: a surname of "Smith" counts, a record of empty strings
  // does not. Editing can only turn it true, never back.
  const [isFilledIn, setFilledIn] = useState(
    () => opening.fromErs || Object.values(opening.initialValue ?? {}).some(Boolean),
  );
  const { nhsNumber } = register;
  const { setBirthday, ...creation } = usePatientCreation({
    ...register,
    opening,
    onFound: (patient) => onSubmit(detailsFromRegister(patient)),
  });
  // A birthday alone already makes the dialog count as not empty.
  return (
    <CreationDialog
      {...creation}
      formId={formId}
      nhsNumber={nhsNumber}
      busy={busy}
      isEmpty={!isFilledIn && !creation.birthday}
      onCancel={onCancel}
      onClose={onClose}
    >
      <ManualForm
        id={formId}
        nhsNumber={nhsNumber}
        birthday={creation.birthday}
        initialValue={opening.initialValue ?? {}}
        onBirthdayChange={setBirthday}
        onEdit={() => setFilledIn(true)}
        onSubmit={onSubmit}
      />
    </CreationDialog>
  );
}
