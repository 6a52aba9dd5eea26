/*
 * Shows one chosen file as a list item whose button asks the parent to open it. The button is
 * disabled for files that are neither picture nor video, for flagged ones, and as soon as an
 * upload state is given. That state is therefore three-valued: false still means "not uploaded"
 * and locks the tile, while undefined leaves it open and without a mark.
 */
import type { ReactElement } from "react";
import { isImage, isVideo } from "../../utils/files/mimeTypes";
import { classNames } from "../../utils/screen/styled";
import { nameOf, Thumbnail } from "../files/Thumbnail";
import classes from "./EditImagesModal.module.css";
import type { Entry } from "./useEntries";

type FileTileProps = {
  entry: Entry;
  /** Only after an upload that was broken off. */
  uploaded?: boolean;
  /**
   * Not called while the button is disabled, so the parent gets pictures and videos only.
   */
  onOpen: () => void;
};

export function FileTile({ entry, uploaded, onOpen }: FileTileProps): ReactElement {
  const { blob, sensitiveFlag } = entry;
  // May be empty; the label then falls back to "File".
  const name = nameOf(blob);
  const canBeEdited = isImage(blob) || isVideo(blob);
  return (
    <li className={classes.tile} title={name}>
      <button
        type="button"
        className={classNames(classes.file, !canBeEdited && classes.other)}
        aria-label={`${name || "File"}${sensitiveFlag ? ", flagged as sensitive" : ""}`}
        disabled={!canBeEdited || sensitiveFlag || uploaded !== undefined}
        onClick={onOpen}
      >
        <Thumbnail file={blob} sensitive={sensitiveFlag} />
      </button>
      {uploaded !== undefined && <UploadStatusImg uploaded={uploaded} />}
    </li>
  );
}

/**
 * The icon has no text, so role and label tell its meaning to screen readers, and to tests that
 * look for it.
 */
function UploadStatusImg({ uploaded }: { uploaded: boolean }): ReactElement {
  return (
    <i
      role="img"
      aria-label={uploaded ? "Uploaded" : "Not uploaded"}
      className={classNames("fa", uploaded ? "fa-check-circle" : "fa-times-circle", classes.status)}
    />
  );
}
