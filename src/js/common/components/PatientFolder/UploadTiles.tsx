import { type ReactElement, useEffect, useRef, useState } from "react";
import { gatherFiles } from "../../actions/gatherFiles";
import type { PatientFolderRecord } from "../../records/PatientFolderRecord";
import type { Id } from "../../records/UserRecord";
import { isSameId } from "../../reducers/caseRows";
import { type CaptureMode, MODE_GALLERY } from "../../utils/captureModes";
import { isApp } from "../../utils/device";
import { FileDropZone } from "../FileDropZone";
import { MaterialIcon } from "../MaterialIcon";
import { MobileUploadDrawer } from "../MobileUploadDrawer";
import type { PatientFolderProps } from ".";
import classes from "./PatientFolder.module.css";
import { usePastedFiles } from "./usePastedFiles";

type UploadTilesProps = Omit<PatientFolderProps, "folder"> & { folder?: PatientFolderRecord };

/** The ways of adding a file to the folder. */
export function UploadTiles(props: UploadTilesProps): ReactElement {
  const { store, dispatch, folder, imageClassifications, onUploadFile, onLinkFile } = props;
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

  const images = store.get("images");
  usePastedFiles((files) => {
    const isEditing = images.get("editing") || images.get("editingImages");
    if (!isEditing) takeFiles(files);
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
