import { ImageActions } from "../../common/actions/ImageActions";
import type { PatientFolderProps } from "../../common/components/PatientFolder";
import type { PatientFolderRecord } from "../../common/records/files/PatientFolderRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { browserBoxes } from "../../platform/browserBoxes";
import { LiveCallActions } from "../actions/LiveCallActions";

export type CaseFolderHandlers = ReturnType<typeof caseFolderHandlers>;

/** What the folder of the case on the screen reports, as the actions that change its files. */
export function caseFolderHandlers(folder: Persistent<PatientFolderRecord> | null | undefined, dispatch: Dispatch) {
  const { DeleteFile, DeselectFile, SelectFile, ShareFile, ShowLinkFile, UploadFile } = LiveCallActions.Actions;
  return {
    onUploadFile(files) {
      dispatch(UploadFile(files));
    },
    onSelectFile(folderId, fileId) {
      dispatch(SelectFile({ folderId, fileId }));
    },
    onDeselectFile(folderId) {
      dispatch(DeselectFile(folderId));
    },
    onDeleteFile(folderId, fileId) {
      if (browserBoxes().confirm("Are you sure you want to delete this file?"))
        dispatch(DeleteFile({ folderId, fileId }));
    },
    onFileShareChanged(folderId, fileId, shared) {
      dispatch(ShareFile({ folderId, fileId, shared }));
    },
    onLinkFile(nhsNumber) {
      // Without a number the library would offer other patients' files.
      if (nhsNumber) dispatch(ShowLinkFile(nhsNumber));
    },
    onRotateImage({ id, folderId }) {
      const file = folder?.get("files")?.find((one) => isSameId(one.get("id"), id));
      const shared = Boolean(file?.get("shared"));
      // The case learns in this way that the picture has changed; whether it is shared stays as it is.
      const callback = (): unknown => dispatch(ShareFile({ folderId, fileId: id, shared }));
      dispatch(ImageActions.Actions.RotateImage({ id, callback }));
    },
  } satisfies Partial<PatientFolderProps>;
}
