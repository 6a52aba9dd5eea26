/*
 * Lists the chosen files with a small preview and, if the caller passes onRemove, a button to
 * remove each. The list itself belongs to the caller: a press only reports the index, and the
 * shorter list comes back as files.
 */
import type { List, MapOf } from "immutable";
import type { ReactElement } from "react";
import { firstClick } from "../../common/utils/screen/firstClick";
import { keysOf } from "../../common/utils/screen/keysOf";
import { leaveFocusTo } from "../../common/utils/screen/leaveFocusTo";
import type { ChosenFile } from "../reducers/PatientState";
import classes from "./ChosenFiles.module.css";

/**
 * Made once, outside the component: React would detach and attach a ref again if it got a new
 * function at each render.
 */
const leaveFocusToFiles = leaveFocusTo("[data-files]");

type ChosenFilesProps = {
  files: List<MapOf<ChosenFile>>;
  onRemove?: (index: number) => void;
};

export function ChosenFiles({ files, onRemove }: ChosenFilesProps): ReactElement | null {
  if (files.isEmpty()) return null;
  // With the index as key, the next file would take over the list item of a removed one, and its
  // button with it. The names alone do not do either, as two files may share one.
  const keys = keysOf(files.map((chosen) => chosen.get("file").name));
  return (
    <ul className={classes.files} aria-label="Chosen files">
      {files.toArray().map((chosen, index) => (
        <li key={keys[index]}>
          <Preview chosen={chosen} />
          <span className={classes.name}>{chosen.get("file").name}</span>
          {onRemove && (
            <button
              ref={leaveFocusToFiles}
              type="button"
              className={classes.remove}
              aria-label={`Remove ${chosen.get("file").name}`}
              onClick={firstClick(() => onRemove(index))}
            >
              Remove
            </button>
          )}
        </li>
      ))}
    </ul>
  );
}

function Preview({ chosen }: { chosen: MapOf<ChosenFile> }): ReactElement {
  const thumbnail = chosen.get("thumbnail");
  // The alt text is empty because the name stands next to the picture.
  if (thumbnail) return <img className={classes.preview} src={thumbnail} alt="" />;
  // A type such as "video/mp4" gets the film icon. Anything else without a thumbnail gets the
  // document icon, including a file whose type is empty.
  const isVideo = chosen.get("file").type.startsWith("video");
  return (
    <span className={classes.preview} aria-hidden="true">
      <i className={isVideo ? "fa fa-film" : "fa fa-file-text-o"} />
    </span>
  );
}
