/*
 * Merges the files it is given with what the folder records about them and passes the result to
 * FolderView. Two ids steer the view: the folder's own selected file gives the position, and an id
 * kept in local state gives the file that is open. Selecting and deselecting tell the parent first
 * and then change the local id.
 */
import { type ReactElement, useMemo, useState } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import { type Persistent, plain } from "../utils/store/persistent";
import classes from "./IntermediateFiles.module.css";
import { FolderView, type FolderViewOptions } from "./PatientFolder/FolderView";

export { MIME_TYPES } from "../utils/files/mimeTypes";
export { ConsentIcon } from "./PatientFolder/ConsentIcon";

type IntermediateFilesProps = FolderViewOptions & {
  folder?: Persistent<PatientFolderRecord> | null;
  files?: PatientFileRecord[];
  showLightbox?: boolean | Id;
  className?: string;
};

/** The files that came with one report of the case. */
export function IntermediateFiles(props: IntermediateFilesProps): ReactElement {
  const { showLightbox, onSelectFile, onDeselectFile } = props;
  const folder = useMemo(() => plain<PatientFolderRecord>(props.folder), [props.folder]);
  // Zero stands for no file; deselect goes back to it.
  const [selectImageId, setSelectImageId] = useState<Id>(0);

  // The folder knows of each file what has been done to it since.
  const files = (props.files ?? []).map((file) => ({
    ...file,
    ...folder?.files?.find(({ id }) => isSameId(id, file.id)),
  }));
  // Where both records hold a field, the folder's value has won, because it was spread last. A
  // file the folder doesn't know keeps its own values.
  const selected = files.find(({ id }) => isSameId(id, folder?.specialistSelectedFileId));
  // True when the folder's selected file is not in this list, for example 7 when the files are 3
  // and 4. No file is then passed as current, even if the local id still matches one.
  const isOtherOpen = folder?.specialistSelectedFileId && !selected;
  const current = files.find(({ id }) => isSameId(id, selectImageId));

  function select(folderId: Id, fileId: Id, opened?: boolean): void {
    onSelectFile?.(folderId, fileId, opened);
    setSelectImageId(fileId);
  }
  function deselect(folderId: Id): void {
    onDeselectFile?.(folderId);
    setSelectImageId(0);
  }
  return (
    <FolderView
      {...props}
      folder={folder}
      files={files}
      current={showLightbox && !isOtherOpen ? current : undefined}
      position={selected}
      onSelectFile={select}
      onDeselectFile={deselect}
    />
  );
}

/** The heading of what one person has sent. */
export function MediateLabel({ name }: { name: string }): ReactElement {
  return (
    <div className={classes.label}>
      <span>{name}</span>
      <span className={classes.line} />
    </div>
  );
}
