/*
 * Prepares a case's folder for FolderView: the stored folder becomes a plain object, hidden files
 * are left out, and the open file is looked up among the rest. Upload tiles go before the files
 * and progress rings after them. The store supplies the editing flags and the upload progress.
 */
import type { MapOf } from "immutable";
import { type ComponentProps, type ReactElement, useMemo } from "react";
import type { StoreProps } from "../../immutable-store";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import { isSameId } from "../../reducers/caseRows";
import type { ImagesState } from "../../reducers/images";
import { type Persistent, plain } from "../../utils/store/persistent";
import { FolderView, type FolderViewOptions } from "./FolderView";
import { UploadProgress } from "./UploadProgress";
import { UploadTiles } from "./UploadTiles";

export { MIME_TYPES } from "../../utils/files/mimeTypes";
export { ConsentIcon } from "./ConsentIcon";

export type PatientFolderProps = FolderViewOptions &
  Pick<ComponentProps<typeof UploadTiles>, "imageClassifications" | "onUploadFile" | "onLinkFile"> &
  StoreProps<Pick<CommonState, "ui"> & { images: MapOf<ImagesState> }> & {
    folder?: Persistent<PatientFolderRecord> | null;
    /** The selected file is open. */
    showLightbox?: boolean | Id;
  };

/** The files of a case: to look at, to add to, to share and to delete. */
export function PatientFolder(props: PatientFolderProps): ReactElement {
  const { store, readOnly, showLightbox } = props;
  // Converts again only when the stored folder itself changes, so other renders keep the same
  // plain object.
  const folder = useMemo(() => plain<PatientFolderRecord>(props.folder), [props.folder]);
  const files = folder?.files?.filter(({ hidden }) => !hidden) ?? [];
  const images = store.get("images");
  // While either flag is set, pasted files are not taken for the folder; the upload tiles stay
  // usable.
  const isEditing = images.get("editing") || images.get("editingImages");

  // The spread must come first: the plain folder then replaces the stored one of the same name.
  return (
    <FolderView
      {...props}
      folder={folder}
      files={files}
      current={showLightbox ? currentFile(props, folder, files) : undefined}
      before={!readOnly && <UploadTiles {...props} folder={folder} takesPasted={!isEditing} />}
      after={<UploadProgress uploads={store.get("ui").get("progressList")} />}
    />
  );
}

/** The file that the user's own party has open. */
function currentFile(
  { mode }: Pick<PatientFolderProps, "mode">,
  folder: PatientFolderRecord | undefined,
  files: PatientFileRecord[],
): PatientFileRecord | undefined {
  // Doctor and specialist each have their own selection in the same folder; any mode other than
  // "doctor" reads the specialist's. A selected file that is hidden is not in the list, so nothing
  // counts as open.
  const selectedId = mode === "doctor" ? folder?.selectedFileId : folder?.specialistSelectedFileId;
  return files.find(({ id }) => isSameId(id, selectedId));
}
