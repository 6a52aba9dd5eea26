/*
 * Collects what a test report is to be about and sends it with the settings it was given. A listed
 * patient and one entered by hand share the same `patient` state, so turning to another tab resets
 * it. On submitting, `send` checks a patient entered by hand, builds the parameters for the tab in
 * view, dispatches them and closes the dialog.
 */
import { type ReactElement, useState } from "react";
import { ToCIntegrationActions } from "../../../common/actions/ToCIntegrationActions";
import { UIActions } from "../../../common/actions/UIActions";
import { FormDialog } from "../../../common/components/dialogs/FormDialog";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ToCSettings } from "../../../common/records/practices/PracticeToCIntegrationConfig";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type TestSubject, TestSubjectTabs } from "../TestSubjectTabs";
import { NewPatientFields } from "./NewPatientFields";
import { INVENTED, NOBODY, PatientInfo, type TestPatient } from "./PatientInfo";

const { SendTestMessage } = ToCIntegrationActions.Actions;

/**
 * The key is the value because the number is not unique: the error entries are built on the first
 * patient and share the number 9990007004, as in "20014 error code (9990007004)".
 */
const LISTED = PatientInfo.map(({ key, firstName, lastName, nhsNumber }) => ({
  value: key,
  label: `${firstName} ${lastName} (${nhsNumber})`,
}));

type TestDialogProps = {
  practiceId: Id;
  /** As they stand on the screen, saved or not. */
  settings: ToCSettings;
  onClose: () => void;
  dispatch: Dispatch;
};

/** Sends a report about a test patient, or that of a case, to find out whether it arrives. */
export function TestDialog({ practiceId, settings, onClose, dispatch }: TestDialogProps): ReactElement {
  const [type, setType] = useState<TestSubject>("SelectPatient");
  const [listed, setListed] = useState("");
  const [patient, setPatient] = useState<TestPatient>(NOBODY);
  const [accepted, setAccepted] = useState(false);
  const [caseId, setCaseId] = useState("");

  // Starts the patient afresh, so that one picked from the list is not sent as one entered by
  // hand, or the other way round. The case ID and the acceptance stay.
  function turnTo(next: TestSubject): void {
    setType(next);
    setListed("");
    setPatient(next === "NewPatient" ? INVENTED : NOBODY);
  }
  function choose(key: string): void {
    // The key serves the list alone and is taken off; a key that is not in the list gives an empty
    // patient.
    const { key: _, ...chosen } = PatientInfo.find((one) => one.key === key) ?? { key, ...NOBODY };
    setListed(key);
    setPatient(chosen);
  }

  function send(): void {
    const { meshMailboxId, workflowId, notifyEmail } = settings;
    // The number is kept out of the check for empty fields, as a patient entered by hand begins
    // without one and has no field for it.
    const { nhsNumber, ...details } = patient;
    const fault = type === "NewPatient" && patientFault(details, accepted);
    // Leaves the dialog open with everything that was typed.
    if (fault) return void dispatch(UIActions.Actions.ShowAlert(fault));
    // An empty date becomes undefined, so no empty text is sent as a date.
    const params = { ...patient, dob: patient.dob || undefined, confirmed: accepted };
    const about = type === "SelectCase" ? { caseId, params: {} } : { nhsNumber, params };
    dispatch(SendTestMessage({ practiceId, meshMailboxId, workflowId, notifyEmail, ...about }));
    // Closes at once, without waiting for the answer.
    onClose();
  }

  return (
    <FormDialog
      title={type === "NewPatient" ? "Enter patient's details manually" : "Test connection"}
      submitLabel="Next"
      onSubmit={send}
      onDismiss={onClose}
    >
      <TestSubjectTabs
        shown={type}
        onChange={turnTo}
        testPatients={LISTED}
        listed={listed}
        onList={choose}
        newPatient={
          <NewPatientFields patient={patient} onChange={setPatient} accepted={accepted} onAccept={setAccepted} />
        }
        caseId={caseId}
        onCaseId={setCaseId}
      />
    </FormDialog>
  );
}

/**
 * Empty fields come first: with a field empty and the box not ticked, only the fields are
 * mentioned.
 */
function patientFault(details: Omit<TestPatient, "nhsNumber">, accepted: boolean): string | undefined {
  if (Object.values(details).includes("")) return "Please ensure all input fields are completed.";
  return accepted ? undefined : "Please accept the limitations.";
}
