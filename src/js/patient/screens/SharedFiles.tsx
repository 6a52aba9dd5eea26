/*
 * Shows the folder of the interaction in a dialog and lets the patient add files to it. Choosing,
 * uploading and selecting go through dispatch, and the folder that is drawn comes back from the
 * store. Uploads, selections and refreshes all carry the code and date of birth from the store.
 * The only state kept here is whether an upload is running.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { UserActions } from "../../common/actions/UserActions";
import { Dialog } from "../../common/components/dialogs/Dialog";
import { PatientVirtualFolder } from "../../common/components/patients/PatientVirtualFolder";
import type { Id } from "../../common/records/people/UserRecord";
import { ACCEPT_LISTS, MODE_GALLERY } from "../../common/utils/files/captureModes";
import { chooseFiles } from "../../common/utils/files/chooseFiles";
import { PatientActions } from "../actions/PatientActions";
import { KeptInRecord } from "./KeptInRecord";
import type { ScreenProps } from "./ScreenProps";
import classes from "./SharedFiles.module.css";

const { UploadFile, VCDeselectFile, VCSelectFile } = UserActions.Actions;

/** What the patient and their clinician show each other; the call goes on behind it. */
export function SharedFiles({ store, dispatch, onClose }: ScreenProps & { onClose: () => void }): ReactElement {
  const patient = store.get("patient");
  const interaction = patient.get("interaction");
  const proof = { code: interaction?.get("code") ?? "", dateOfBirth: patient.get("dateOfBirth") ?? "" };
  const folder = interaction?.get("folder");
  // Hidden files do not count, so a folder that holds nothing else is called empty, as is an
  // interaction without a folder.
  const isEmpty = !folder?.get("files")?.some((file) => !file.get("hidden"));
  const [isSending, setSending] = useState(false);

  async function add(): Promise<void> {
    const files = await chooseFiles(ACCEPT_LISTS[MODE_GALLERY]);
    // Nothing was chosen: the button must not turn to "Sending", and no upload is started.
    if (files.length === 0) return;
    setSending(true);
    // The upload does not itself change the folder in this component, so the folder is fetched
    // again for the new files to appear.
    const onUpload = (): void => {
      dispatch(PatientActions.Actions.FetchInteractionFolder(proof));
    };
    const file = files.map((blob) => ({ blob }));
    // The code goes by the name callCode here, which is why the proof is not simply spread as in
    // the other actions.
    await dispatch(UploadFile({ callCode: proof.code, dateOfBirth: proof.dateOfBirth, file, onUpload }));
    setSending(false);
  }
  // The folder component reports only which file was picked; the proof is added here, and close
  // does the same.
  function open(folderId: Id, fileId: Id, consultationId: Id, showLightbox: boolean): void {
    dispatch(VCSelectFile({ folderId, fileId, consultationId, showLightbox, ...proof }));
  }
  function close(folderId: Id, consultationId: Id): void {
    dispatch(VCDeselectFile({ folderId, consultationId, ...proof }));
  }

  return (
    <Dialog
      title="Shared files"
      className={classes.dialog}
      onDismiss={onClose}
      footer={
        <>
          <Button type="primary" size="large" block loading={isSending} onClick={add}>
            {isSending ? "Sending" : "Add a photo or file"}
          </Button>
          <Button size="large" block onClick={onClose}>
            Back to the call
          </Button>
        </>
      }
    >
      <KeptInRecord />
      {isEmpty && <p>No files have been shared yet.</p>}
      {!isEmpty && (
        <PatientVirtualFolder
          {...proof}
          readOnly
          noBorder
          mode="patient"
          className={classes.files}
          folder={folder}
          showLightbox={patient.get("showLightbox")}
          dispatch={dispatch}
          onSelectFile={open}
          onDeselectFile={close}
        />
      )}
    </Dialog>
  );
}
