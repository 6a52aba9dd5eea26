/*
 * Shows the files of a case in a dialog, under a banner with the patient's details. The case
 * serves as the holder for AttachFiles, and the folder handlers pass through unchanged, so this
 * component keeps no state.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { PatientBanner } from "../../../common/components/patients/PatientBanner";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import type { StoreProps } from "../../../common/immutable-store";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { DoctorState } from "../../store";
import type { CaseFolderHandlers } from "../../utils/caseFolderHandlers";
import { AttachFiles } from "./AttachFiles";

type DoctorUploadShareFilesModalProps = StoreProps<DoctorState> &
  CaseFolderHandlers & {
    newCall: Persistent<NewCall>;
    /**
     * Called both by the Close button and when the dialog is dismissed. There is nothing to save
     * at that point.
     */
    onCloseUploadShareFiles: () => void;
  };

/** The files of a case that was sent already and waits for its appointment. */
export function DoctorUploadShareFilesModal({
  newCall,
  onCloseUploadShareFiles,
  ...folderProps
}: DoctorUploadShareFilesModalProps): ReactElement {
  // May be missing; the banner is then left out, while the files can still be worked with.
  const patient = newCall.get("patient");
  return (
    <Dialog
      title="Attach Files"
      hideTitle
      size="lg"
      top
      onDismiss={onCloseUploadShareFiles}
      footer={<Button onClick={onCloseUploadShareFiles}>Close</Button>}
    >
      {patient && (
        <PatientInfoHeader>
          <PatientBanner patient={patient} hideZone2 />
        </PatientInfoHeader>
      )}
      <AttachFiles {...folderProps} holder={newCall} prompt="Upload files for sharing (optional)" />
    </Dialog>
  );
}
