/*
 * Opens a large dialog in which transport is arranged for a case's patient. The patient record is
 * taken from the case once and feeds both the banner on top and the selector below, which also
 * gets the case's id. Closing by the title or by dismissing the dialog ends in the same `onClose`.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import type { PatientRecord } from "../../records/patients/PatientRecord";
import type { TransportOptionGroup } from "../../records/patients/TransportOption";
import type { Dispatch } from "../../utils/store/buildActions";
import { type Persistent, plain } from "../../utils/store/persistent";
import { Dialog } from "../dialogs/Dialog";
import { DialogTitle } from "../dialogs/DialogTitle";
import { PatientBanner } from "../patients/PatientBanner";
import { PatientInfoHeader } from "../patients/PatientInfoHeader";
import { TransportOptionsSelector } from "../patients/TransportOptionsSelector";
import type { CaseRow } from "./rows";

type TransportOptionModalProps = {
  call: CaseRow;
  transportOptions?: List<Persistent<TransportOptionGroup>> | null;
  dispatch: Dispatch;
  onClose: () => void;
};

/** Arranges transport for the patient of a case. */
export function TransportOptionModal({
  call,
  transportOptions,
  dispatch,
  onClose,
}: TransportOptionModalProps): ReactElement {
  // Made plain because the banner takes the record's fields as separate props. There
  // `patient={undefined}` follows the spread, so it wins over a field of that name. The selector
  // hides the patient, whom the banner already shows.
  const record = plain<PatientRecord>(call.get("patient")?.get("patientRecord"));
  return (
    <Dialog
      size="lg"
      title={<DialogTitle onClose={onClose}>Does your patient really need an ambulance?</DialogTitle>}
      onDismiss={onClose}
    >
      <PatientInfoHeader>
        <PatientBanner {...record} patient={undefined} dispatch={dispatch} />
      </PatientInfoHeader>
      <TransportOptionsSelector
        transportOptions={transportOptions}
        patient={record}
        hidePatient
        caseId={call.get("id")}
        dispatch={dispatch}
      />
    </Dialog>
  );
}
