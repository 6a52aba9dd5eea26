/*
 * Shows the shared folder of a running video consultation in a dialog and turns what is done there
 * into store actions. Neither the folder nor the open file is kept here: both come in as props, so
 * a click shows its effect once the store has answered with new ones. Selecting and deselecting
 * carry the proof, an upload carries the call code and date of birth as they came, and a deletion
 * carries neither and is asked about first.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { browserBoxes } from "../../../../platform/browserBoxes";
import type { ChosenFiles } from "../../../actions/gatherFiles";
import { UserActions } from "../../../actions/UserActions";
import type { Id } from "../../../records/people/UserRecord";
import { Dialog } from "../../dialogs/Dialog";
import { PatientVirtualFolder, type PatientVirtualFolderProps } from ".";
import classes from "./PatientVirtualFolder.module.css";

const { DeleteFile, UploadFile, VCDeselectFile, VCSelectFile } = UserActions.Actions;

type VirtualCallAttachModalProps = Pick<
  PatientVirtualFolderProps,
  "dispatch" | "folder" | "showLightbox" | "mode" | "code" | "dateOfBirth"
> & {
  /** After files have come to the folder. */
  onUpload?: () => void;
  onHide: () => void;
};

/** Over a running video consultation: what both sides can look at. */
export function VirtualCallAttachModal(props: VirtualCallAttachModalProps): ReactElement {
  // The rest in view is just showLightbox and mode; onUpload and onHide stay here and never reach
  // the folder view.
  const { dispatch, folder, code, dateOfBirth, onUpload, onHide, ...view } = props;
  // Somebody with a session needs no other proof.
  const proof = code && dateOfBirth ? { code, dateOfBirth } : {};

  function select(folderId: Id, fileId: Id, consultationId: Id, showLightbox: boolean): void {
    dispatch(VCSelectFile({ folderId, fileId, consultationId, showLightbox, ...proof }));
  }
  function deselect(folderId: Id, consultationId: Id): void {
    dispatch(VCDeselectFile({ folderId, consultationId, ...proof }));
  }
  function remove(folderId: Id, fileId: Id): void {
    if (!browserBoxes().confirm("Are you sure you want to delete this file?")) return;
    // The folder is an immutable record, hence get(); without a folder or an id the consultation
    // id falls back to an empty string.
    dispatch(DeleteFile({ folderId, fileId, consultationId: folder?.get("consultationId") ?? "" }));
  }
  function upload(file: ChosenFiles): void {
    // The success callback travels inside the action, as nothing here learns when the upload has
    // ended.
    dispatch(UploadFile({ callCode: code, file, dateOfBirth, onUpload }));
  }
  return (
    <Dialog
      title="Share Files"
      className={classes.shareFiles}
      onDismiss={onHide}
      footer={<Button onClick={onHide}>Close</Button>}
    >
      <div className={classes.shared}>
        <PatientVirtualFolder
          {...view}
          {...proof}
          dispatch={dispatch}
          folder={folder}
          noBorder
          onSelectFile={select}
          onDeselectFile={deselect}
          onDeleteFile={remove}
          onUploadFile={upload}
        />
      </div>
    </Dialog>
  );
}
