/*
 * Shows one past consultation in a dialog, with its patient, its notes and its shared files, and
 * lets the user ask for another note. The files have two sources: the folder in the consultation
 * itself, and the folder opened last, which the store keeps for all consultations. Choosing a file
 * only dispatches an action; the choice becomes visible once the opened folder in the store has
 * the same id as this consultation's folder.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { ConsultationNote } from "../../../records/patients/PatientInteraction";
import type { Id } from "../../../records/people/UserRecord";
import { isSameId } from "../../../reducers/caseRows";
import type { UserState } from "../../../reducers/user";
import type { Dispatch } from "../../../utils/store/buildActions";
import { plain } from "../../../utils/store/persistent";
import { Dialog } from "../../dialogs/Dialog";
import { DialogTitle } from "../../dialogs/DialogTitle";
import { PatientInfoInline } from "../../patients/PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "../../patients/PatientInfoHeader";
import { PatientVirtualFolder } from "../../patients/PatientVirtualFolder";
import { dateAndTime } from "../../TableCells/dateTexts";
import { fieldOf } from "../../TableCells/rows";
import type { ConsultationRow } from ".";
import classes from "./VirtualConsultations.module.css";

const { VCDeselectFile, VCSelectFile } = UserActions.Actions;

type NotesModalProps = {
  consultation: ConsultationRow;
  /** The file that was opened last, of whichever consultation. */
  opened: UserState["videoConsultationFolder"];
  dispatch: Dispatch;
  onClose: () => void;
  /**
   * The parent closes this dialog before it asks for the note, so nothing here has to call onClose
   * first.
   */
  onAddNote: () => void;
};

/** What is kept of a consultation that is over: its notes and the files that both sides have shared. */
export function NotesModal({ consultation, opened, dispatch, onClose, onAddNote }: NotesModalProps): ReactElement {
  const folder = consultation.get("folder");
  const openedFolder = opened.get("folder");
  // Without this check, a file left open in one patient's folder would appear beside another
  // patient's notes. With folder 1 opened and folder 2 in this consultation it is false, so the
  // consultation's own folder is shown and the lightbox stays shut, whatever the store says. It is
  // false as well when either folder is missing.
  const isOwn = Boolean(folder && openedFolder && isSameId(folder.get("id"), openedFolder.get("id")));
  // Plain objects from here on, so length and fields are read directly. A missing list and an
  // empty one both end in the same text below.
  const notes = plain<ConsultationNote[]>(consultation.get("notes"));
  const patient = consultation.get("patient");
  // Some patients come with their details one level deeper.
  const person = fieldOf<typeof patient>(patient, "patientRecord") ?? patient;

  // The ids are those that the folder view passes in, not ones read from the row again.
  function select(folderId: Id, fileId: Id, consultationId: Id, showLightbox: boolean): void {
    dispatch(VCSelectFile({ folderId, fileId, consultationId, showLightbox, fromDoctorPage: true }));
  }
  function deselect(folderId: Id, consultationId: Id): void {
    dispatch(VCDeselectFile({ folderId, consultationId, fromDoctorPage: true }));
  }
  return (
    <Dialog
      size="lg"
      top
      title={
        <DialogTitle onClose={onClose}>
          Virtual Consultation: {consultation.get("id")} - {momentText(consultation.get("dateCompleted"))}
        </DialogTitle>
      }
      onDismiss={onClose}
      footer={
        <>
          <Button onClick={onClose}>Close</Button>
          <Button type="primary" onClick={onAddNote}>
            Add note
          </Button>
        </>
      }
    >
      <PatientInfoHeader>
        <PatientInfoInline compact patient={person} dispatch={dispatch} />
      </PatientInfoHeader>
      {notes?.length ? (
        notes.map((note) => <NotesItem key={`${note.dateCreated} ${note.notes}`} note={note} />)
      ) : (
        <p className={classes.moment}>Notes is empty</p>
      )}
      <PatientVirtualFolder
        readOnly
        mode="doctor"
        folder={isOwn ? openedFolder : folder}
        showLightbox={isOwn && opened.get("showLightbox")}
        dispatch={dispatch}
        onSelectFile={select}
        onDeselectFile={deselect}
      />
    </Dialog>
  );
}

/**
 * The list keys each note by its date and text together, so two notes of the same moment stay
 * apart as long as their texts differ.
 */
function NotesItem({ note }: { note: ConsultationNote }): ReactElement {
  return (
    <div className={classes.note}>
      <div className={classes.moment}>{momentText(note.dateCreated)}</div>
      <div className={`${classes.text} selectable-text`}>{note.notes}</div>
    </div>
  );
}

/**
 * Gives an empty text when there is no date to show, so the dialog's title then ends after its
 * dash. It may stand below its users because they call it only while rendering, when the module
 * has already run.
 */
const momentText = (value: unknown): string => dateAndTime(value)?.join(" ") ?? "";
