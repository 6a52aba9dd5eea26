/*
 * Lets the user add files by dropping, pasting or, in the app, through a drawer. Dropped and
 * pasted files pass through takeFiles, the drawer calls addFiles itself, and there the routes
 * meet: gatherFiles is started and its result goes straight to onUploadFile. The second tile stays
 * outside this path and only reports the folder's NHS number.
 */
import { type ReactElement, useRef, useState } from "react";
import { type ChosenFiles, gatherFiles } from "../../actions/gatherFiles";
import type { PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import type { ImageClassification } from "../../records/services/ServiceRecord";
import { type CaptureMode, MODE_GALLERY } from "../../utils/files/captureModes";
import { isApp } from "../../utils/screen/device";
import type { Dispatch } from "../../utils/store/buildActions";
import { MaterialIcon } from "../controls/MaterialIcon";
import { FileDropZone } from "../files/FileDropZone";
import { MobileUploadDrawer } from "../files/MobileUploadDrawer";
import classes from "./PatientFolder.module.css";
import { usePastedFiles } from "./usePastedFiles";

type UploadTilesProps = {
  dispatch: Dispatch;
  folder?: PatientFolderRecord;
  /** Files that are pasted on the page are meant for this folder. */
  takesPasted?: boolean;
  imageClassifications?: ImageClassification[];
  /** Hears of them when the user begins to choose: they are for the case that has the screen then. */
  onUploadFile?: (files: ChosenFiles) => void;
  /** Offers the files that "My Files" holds already. */
  onLinkFile?: (nhsNumber: string | undefined) => void;
};

/** The ways of adding a file to the folder. */
export function UploadTiles(props: UploadTilesProps): ReactElement {
  const { dispatch, folder, takesPasted, imageClassifications, onUploadFile, onLinkFile } = props;
  const [showDrawer, setShowDrawer] = useState(false);
  const tile = useRef<HTMLLIElement>(null);

  // Without onUploadFile the optional call skips its argument too, so gatherFiles is not even
  // started; the drawer closes in either case.
  function addFiles(mode: CaptureMode, given: File[] = []): void {
    setShowDrawer(false);
    const title = isApp() ? "Add photos or videos" : "Upload files";
    onUploadFile?.(gatherFiles(dispatch, { mode, files: given, review: { title, imageClassifications } }));
  }
  // An empty list has to stop here, because addFiles would start gathering with no files.
  function takeFiles(files: File[]): void {
    if (files.length > 0) addFiles(MODE_GALLERY, files);
  }

  // The condition sits inside the callback since a hook must run on each render. While takesPasted
  // is off, this tile still counts as a listener: if it was shown last, the paste is dropped, not
  // passed to an earlier one.
  usePastedFiles(tile, (files) => {
    if (takesPasted) takeFiles(files);
  });

  return (
    <>
      <li ref={tile} className={classes.tile}>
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
