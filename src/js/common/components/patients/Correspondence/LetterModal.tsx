/*
 * Shows one sent item in a dialog, under a header about the patient. An e-mail is laid out as a
 * letter with the sender's letterhead, anything else as its bare text. The header takes the
 * patient as the record has them today, the letter as they were when it was sent.
 */
import type { ReactElement } from "react";
import type { CorrespondenceRecord } from "../../../records/patients/CorrespondenceRecord";
import type { Letterhead } from "../../../utils/cases/letterhead";
import { withoutRestrictedAddress } from "../../../utils/cases/shownAddress";
import type { Dispatch } from "../../../utils/store/buildActions";
import { plain } from "../../../utils/store/persistent";
import { Dialog } from "../../dialogs/Dialog";
import { DialogTitle } from "../../dialogs/DialogTitle";
import { Letter } from "../Letter";
import { PatientInfoInline } from "../PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "../PatientInfoHeader";
import type { SentLetter } from ".";
import classes from "./Correspondence.module.css";

type LetterModalProps = { letter: SentLetter; sender: Letterhead; dispatch: Dispatch; onClose: () => void };

/** A letter or text message as it was sent. */
export function LetterModal({ letter, sender, dispatch, onClose }: LetterModalProps): ReactElement {
  // The letter is built from the plain form, while the header is given the persistent record,
  // hence the two ways to the patient.
  const sent = plain<CorrespondenceRecord>(letter);
  const patient = letter.get("patient");
  // Some patients come with their details one level deeper.
  const today = sent.patient?.patientRecord ?? sent.patient ?? {};
  // Name and address are taken together from one source. If `patientThen` is there but has no
  // address, the letter shows none rather than today's. All other details, including whether the
  // address is restricted, come from `today`.
  const { fullName, address } = sent.patientThen ?? today;
  return (
    <Dialog
      size="lg"
      top
      title={<DialogTitle onClose={onClose}>Correspondence ID: {sent.id}</DialogTitle>}
      onDismiss={onClose}
    >
      <PatientInfoHeader>
        <PatientInfoInline compact patient={patient?.get("patientRecord") ?? patient} dispatch={dispatch} />
      </PatientInfoHeader>
      {sent.type === "EMAIL" ? (
        <Letter
          sender={sender}
          recipient={{ name: sent.recipientName, address: sent.recipientAddress }}
          patient={withoutRestrictedAddress({ ...today, fullName, address })}
          text={sent.body ?? ""}
          ccPatient={sent.ccPatient}
          additionalCC={sent.additionalCC}
        />
      ) : (
        <div className={`${classes.text} selectable-text`}>{sent.body}</div>
      )}
    </Dialog>
  );
}
