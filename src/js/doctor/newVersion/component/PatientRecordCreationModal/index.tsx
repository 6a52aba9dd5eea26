import { Button } from "antd";
import dayjs, { type Dayjs } from "dayjs";
import { type ReactElement, useEffect, useEffectEvent, useId, useRef, useState } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { Dialog, FOCUS_FIRST } from "../../../../common/components/Dialog";
import { DialogTitle } from "../../../../common/components/DialogTitle";
import { LabelledField } from "../../../../common/components/LabelledField";
import { MaskedInput } from "../../../../common/components/MaskedInput";
import type { PatientCreation } from "../../../../common/records/NewCall";
import type { NewPatientDetails } from "../../../../common/records/NewPatientDetails";
import type { PdsPatient } from "../../../../common/records/PdsPatient";
import type { Dispatch } from "../../../../common/utils/buildActions";
import { SHOWN_DATE } from "../../../../common/utils/dates";
import { formatNHSNumber } from "../../../../common/utils/formatNHSNumber";
import { html } from "../../../../common/utils/markup";
import type { Persistent } from "../../../../common/utils/persistent";
import { ManualForm } from "./ManualForm";
import { detailsFromRegister } from "./newPatientDetails";
import classes from "./PatientRecordCreationModal.module.css";

const { ShowConfirmation } = UIActions.Actions;

/** How the national register is asked for a date. */
const SENT_DATE = "YYYYMMDD";

const TITLES = {
  lookingUp: "Retrieving patient details",
  askingBirthday: "Search patient details",
  byHand: "Enter patient details manually",
} as const;

type PatientSearch = { nhsNumber: string; dob: string; firstName?: string; surname?: string };

type PatientRecordCreationModalProps = {
  initialValue: Persistent<PatientCreation>;
  nhsNumber?: string | null;
  busy?: boolean;
  dispatch: Dispatch;
  onSubmit: (details: NewPatientDetails) => void;
  onCancel: () => void;
  /** Without it the patient's details can only be typed. */
  onGetPatientDetailsByNHSNumber?: (search: PatientSearch & { callback: (patient: PdsPatient | null) => void }) => void;
};

/**
 * Records a patient whom the referrer could not confirm: from the national register when number and birth date find the
 * patient there, else as the referrer types the details.
 */
export function PatientRecordCreationModal({
  initialValue,
  nhsNumber,
  busy = false,
  dispatch,
  onSubmit,
  onCancel,
  onGetPatientDetailsByNHSNumber,
}: PatientRecordCreationModalProps): ReactElement {
  const formId = useId();
  const [opening] = useState(() => initialValue.toJS() as PatientCreation);
  const details = opening.initialValue ?? {};
  const knownBirthday = dayjs(opening.dob ?? details.dob ?? "", [SHOWN_DATE, SENT_DATE], true);
  const [birthday, setBirthday] = useState(knownBirthday.isValid() ? knownBirthday.format(SHOWN_DATE) : "");
  const [step, setStep] = useState<keyof typeof TITLES>(() => {
    if (opening.skipSearch && !opening.fromErs) return "byHand";
    return knownBirthday.isValid() ? "lookingUp" : "askingBirthday";
  });
  /** The look-up whose answer counts. */
  const awaited = useRef<PatientSearch>(null);

  const lookUp = (number: string | null | undefined, date: Dayjs): void => {
    const { firstName, surname } = details;
    const search = { nhsNumber: number ?? "", dob: date.format(SENT_DATE), firstName, surname };
    awaited.current = search;
    const answer = (patient: PdsPatient | null): void => {
      if (awaited.current !== search) return;
      if (patient) onSubmit(detailsFromRegister(patient));
      else askForDetails(search, date.format(SHOWN_DATE));
    };
    onGetPatientDetailsByNHSNumber?.({ ...search, callback: answer });
  };

  const askForDetails = ({ nhsNumber, firstName, surname }: PatientSearch, dateOfBirth: string): void => {
    dispatch(
      ShowConfirmation({
        patient: { nhsNumber, dateOfBirth, firstName, surname },
        message: html`<p class="text-center">No patient is found on NHS Spine with the given details. <br/><br/>Would you like to enter patient details manually?</p>`,
        callback: (accepted) => (accepted ? setStep("byHand") : setBirthday("")),
      }),
    );
  };

  const typeBirthday = (typed: string): void => {
    setBirthday(typed);
    awaited.current = null;
    const date = dayjs(typed, SHOWN_DATE, true);
    if (date.isValid()) lookUp(nhsNumber, date);
  };

  const lookUpAtFirst = useEffectEvent(() => {
    if (step === "lookingUp") lookUp(opening.nhsNumber, knownBirthday);
  });
  useEffect(() => {
    lookUpAtFirst();
    return () => {
      awaited.current = null;
    };
  }, []);

  return (
    <Dialog
      top
      size={step === "byHand" ? "lg" : undefined}
      title={<DialogTitle onClose={onCancel}>{TITLES[step]}</DialogTitle>}
      onDismiss={onCancel}
      footer={
        step !== "lookingUp" && (
          <>
            <Button danger onClick={onCancel}>
              Cancel
            </Button>
            <Button type="primary" htmlType="submit" form={formId} disabled={busy || step === "askingBirthday"}>
              {busy ? "Please wait..." : "Next"}
            </Button>
          </>
        )
      }
    >
      {step === "lookingUp" && (
        <div className={classes.waiting}>
          <i className="fa fa-hourglass-half" aria-hidden="true" />
          Please wait while we obtain patient details...
        </div>
      )}
      {step === "askingBirthday" && (
        <div className={classes.search}>
          <div className={classes.number}>
            NHS Number: <b>{formatNHSNumber(nhsNumber)}</b>
          </div>
          <LabelledField label="Patient's date of birth" required>
            {(id) => (
              <MaskedInput
                id={id}
                {...FOCUS_FIRST}
                mask="99/99/9999"
                type="tel"
                placeholder={SHOWN_DATE}
                required
                value={birthday}
                onChange={(event) => typeBirthday(event.target.value)}
              />
            )}
          </LabelledField>
        </div>
      )}
      {step === "byHand" && (
        <ManualForm
          id={formId}
          nhsNumber={nhsNumber}
          birthday={birthday}
          initialValue={details}
          onBirthdayChange={setBirthday}
          onSubmit={onSubmit}
        />
      )}
    </Dialog>
  );
}
