/*
 * Draws one file of a folder as a tile, working out from the folder and the viewer's mode which
 * marks it carries and which actions it offers. Opening, removing and sharing are passed to the
 * caller's handlers with the ids of folder and file. Nothing is changed here, so the marks follow
 * only when changed records come back as props.
 */
import type { ReactElement } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import { isSameId } from "../../reducers/caseRows";
import { patientFileThumbnail } from "../../utils/files/fileAddresses";
import { MaterialIcon } from "../controls/MaterialIcon";
import { ConsentIcon } from "./ConsentIcon";
import type { FolderViewOptions } from "./FolderView";
import classes from "./PatientFolder.module.css";
import { TILE_WIDTH, Tile, TileName } from "./Tile";

type FileTileProps = FolderViewOptions & { folder: PatientFolderRecord; file: PatientFileRecord };

export function FileTile(props: FileTileProps): ReactElement {
  const { folder, file, mode, readOnly, intermediateMode, canSelect } = props;
  const { onSelectFile, onDeleteFile, onFileShareChanged } = props;
  // The referrer gets no such mark, nor does anybody in intermediate mode. The ids go through
  // isSameId because they may be numbers in one place and strings in another.
  const isUnread = mode !== "doctor" && !intermediateMode && folder.unreadFileIds?.some((id) => isSameId(id, file.id));

  // A missing select handler leaves the tile without an action to open it. Without a handler for
  // sharing, or when read-only, the name stands as a plain caption in place of the switch.
  return (
    <Tile
      name={file.name}
      thumbnailSrc={patientFileThumbnail(folder.id, file, TILE_WIDTH)}
      sensitive={file.sensitiveFlag}
      viewers={viewersOf(props, "Specialist")}
      canSelect={canSelect}
      isUnread={isUnread}
      onOpen={onSelectFile && (() => onSelectFile(folder.id, file.id, true))}
      onRemove={readOnly ? undefined : () => onDeleteFile?.(folder.id, file.id)}
    >
      <ConsentIcon consented={file.consented} />
      {readOnly || !onFileShareChanged ? (
        <div className={classes.caption}>
          <TileName {...file} />
        </div>
      ) : (
        <ShareToggle file={file} onChange={(shared) => onFileShareChanged(folder.id, file.id, shared)} />
      )}
    </Tile>
  );
}

/** Who of the two sides has the file open, as this user would say it. */
export function viewersOf(
  { folder, file, mode, showSelection }: Pick<FileTileProps, "folder" | "file" | "showSelection"> & { mode?: string },
  otherSide: "Specialist" | "Patient",
): string[] {
  if (!showSelection) return [];
  const isReferrer = mode === "doctor";
  // Each line gives a label or false, and the filter drops the false ones. If both sides have the
  // file open, the referrer reads "Me" and the other side's name, everybody else "Doctor" and
  // "Me".
  return [
    isSameId(file.id, folder.selectedFileId) && (isReferrer ? "Me" : "Doctor"),
    isSameId(file.id, folder.specialistSelectedFileId) && (isReferrer ? otherSide : "Me"),
  ].filter((viewer) => viewer !== false);
}

/** The box itself can't be seen: a file that is withheld is marked instead. */
function ShareToggle({
  file,
  onChange,
}: Pick<FileTileProps, "file"> & { onChange: (shared: boolean) => void }): ReactElement {
  // A missing flag counts as not shared. The box shows the record's value, so a click reports the
  // opposite and the mark changes only with the record.
  const shared = Boolean(file.shared);
  return (
    <label className={classes.caption} title={shared ? "Shared with the specialist" : "Not shared"}>
      <input type="checkbox" className="visually-hidden" checked={shared} onChange={() => onChange(!shared)} />
      <TileName {...file} />
      {!shared && (
        <span className={classes.withheld}>
          <MaterialIcon name="visibility_off" /> Not shared
        </span>
      )}
    </label>
  );
}
