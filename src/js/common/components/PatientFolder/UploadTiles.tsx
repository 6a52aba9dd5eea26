import { type ReactElement, useEffect, useRef, useState } from "react";
import { gatherFiles } from "../../actions/gatherFiles";
import type { UploadFileEntry } from "../../records/ImageEditing";
import type { PatientFolderRecord } from "../../records/PatientFolderRecord";
import type { ImageClassification } from "../../records/ServiceRecord";
import type { Id } from "../../records/UserRecord";
import { isSameId } from "../../reducers/caseRows";
import type { Dispatch } from "../../utils/buildActions";
import { type CaptureMode, MODE_GALLERY } from "../../utils/captureModes";
import { isApp } from "../../utils/device";
import { FileDropZone } from "../FileDropZone";
import { MaterialIcon } from "../MaterialIcon";
import { MobileUploadDrawer } from "../MobileUploadDrawer";
import classes from "./PatientFolder.module.css";
import { usePastedFiles } from "./usePastedFiles";

type UploadTilesProps = {
  dispatch: Dispatch;
  folder?: PatientFolderRecord;
  /** Files that are pasted on the page are meant for this folder. */
  takesPasted?: boolean;
  imageClassifications?: ImageClassification[];
  onUploadFile?: (files: UploadFileEntry[]) => void;
  /** Offers the files that "My Files" holds already. */
  onLinkFile?: (nhsNumber: string | undefined) => void;
};

/** The ways of adding a file to the folder. */
export function UploadTiles(props: UploadTilesProps): ReactElement {
  const { dispatch, folder, takesPasted, imageClassifications, onUploadFile, onLinkFile } = props;
  const [showDrawer, setShowDrawer] = useState(false);
  const shownId = useRef<Id | null | undefined>(null);
  useEffect(() => {
    shownId.current = folder?.id;
    return () => {
      shownId.current = null;
    };
  }, [folder?.id]);

  async function addFiles(mode: CaptureMode, given: File[] = []): Promise<void> {
    setShowDrawer(false);
    const title = isApp() ? "Add photos or videos" : "Upload files";
    const files = await gatherFiles(dispatch, { mode, files: given, review: { title, imageClassifications } });
    // Meanwhile another patient's case may have taken the screen.
    if (files && isSameId(shownId.current, folder?.id)) onUploadFile?.(files);
  }
  function takeFiles(files: File[]): void {
    if (files.length > 0) addFiles(MODE_GALLERY, files);
  }

  usePastedFiles((files) => {
    if (takesPasted) takeFiles(files);
  });

  return (
    <>
      <li className={classes.tile}>
        {isApp() ? (
          <button type="button" className={classes.upload} onClick={() => setShowDrawer(true)}>
            <MaterialIcon name="photo_camera" />
            Upload new file
          </button>
        ) : (
          <FileDropZone className={classes.upload} onFiles={takeFiles}>
            <MaterialIcon name="cloud_upload" />
            Upload new file
          </FileDropZone>
        )}
      </li>
      {onLinkFile && (
        <li className={classes.tile}>
          <button type="button" className={classes.upload} onClick={() => onLinkFile(folder?.nhsNumber)}>
            <MaterialIcon name="photo_library" />
            Select from my files
          </button>
        </li>
      )}
      {showDrawer && (
        <MobileUploadDrawer onSelectMode={addFiles} onHide={() => setShowDrawer(false)} dispatch={dispatch} />
      )}
    </>
  );
}
