import type { ReactElement } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/PatientFolderRecord";
import { isSameId } from "../../reducers/caseRows";
import { patientFileThumbnail } from "../../utils/fileAddresses";
import { classNames } from "../../utils/styled";
import { MaterialIcon } from "../MaterialIcon";
import { ConsentIcon } from "./ConsentIcon";
import type { FolderViewOptions } from "./FolderView";
import classes from "./PatientFolder.module.css";

type FileTileProps = FolderViewOptions & { folder: PatientFolderRecord; file: PatientFileRecord };

export function FileTile(props: FileTileProps): ReactElement {
  const { folder, file, mode, readOnly, intermediateMode, onSelectFile, onDeleteFile } = props;
  const { canSelect = true } = props;
  const viewers = viewersOf(props);
  const isUnread = mode !== "doctor" && !intermediateMode && folder.unreadFileIds?.some((id) => isSameId(id, file.id));

  return (
    <li
      className={classNames(classes.tile, viewers.length > 0 && classes.selected, !canSelect && classes.notSelectable)}
    >
      {viewers.length > 0 && <span className={classes.viewers}>{viewers.join(", ")}</span>}
      <button
        type="button"
        className={classes.picture}
        disabled={!onSelectFile}
        onClick={() => onSelectFile?.(folder.id, file.id, true)}
      >
        <img src={patientFileThumbnail(folder.id, file, TILE_WIDTH)} alt={file.name} draggable={false} />
        {isUnread && <span className={classes.unread}>Un-opened</span>}
      </button>
      <ConsentIcon consented={file.consented} />
      {readOnly ? (
        <div className={classes.caption}>
          <Caption file={file} />
        </div>
      ) : (
        <>
          <ShareToggle {...props} />
          <button
            type="button"
            className={classes.remove}
            aria-label={`Remove ${file.name}`}
            onClick={() => onDeleteFile?.(folder.id, file.id)}
          >
            <MaterialIcon name="close" />
          </button>
        </>
      )}
    </li>
  );
}

const TILE_WIDTH = 160;

/** Who has the file open, as this user would say it. */
function viewersOf({ folder, file, mode, showSelection }: FileTileProps): string[] {
  if (!showSelection) return [];
  const isReferrer = mode === "doctor";
  return [
    isSameId(file.id, folder.selectedFileId) && (isReferrer ? "Me" : "Doctor"),
    isSameId(file.id, folder.specialistSelectedFileId) && (isReferrer ? "Specialist" : "Me"),
  ].filter((viewer) => viewer !== false);
}

function Caption({ file }: { file: PatientFileRecord }): ReactElement {
  return (
    <>
      <span className={classes.name} title={file.name}>
        {file.name}
      </span>
      <span>ID: {file.id}</span>
    </>
  );
}

/** The box itself can't be seen: a file that is withheld is marked instead. */
function ShareToggle({ folder, file, onFileShareChanged }: FileTileProps): ReactElement {
  const shared = Boolean(file.shared);
  return (
    <label className={classes.caption} title={shared ? "Shared with the specialist" : "Not shared"}>
      <input
        type="checkbox"
        className="visually-hidden"
        checked={shared}
        onChange={() => onFileShareChanged?.(folder.id, file.id, !shared)}
      />
      <Caption file={file} />
      {!shared && (
        <span className={classes.withheld}>
          <MaterialIcon name="visibility_off" /> Not shared
        </span>
      )}
    </label>
  );
}
