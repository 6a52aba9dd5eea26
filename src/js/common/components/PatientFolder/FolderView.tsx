import type { ReactElement, ReactNode } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import { later } from "../../utils/pages/later";
import { useStepBack } from "../../utils/pages/useStepBack";
import type { Dispatch } from "../../utils/store/buildActions";
import { FileTile } from "./FileTile";
import { FolderFrame } from "./FolderFrame";

const FolderLightbox = later(async () => (await import("./FolderLightbox")).FolderLightbox);

export type FolderViewOptions = {
  dispatch: Dispatch;
  /** Whose view it is; everybody but the referrer sees the specialist's. */
  mode?: "doctor" | "specialist";
  /** Files can be looked at, and nothing else. */
  readOnly?: boolean;
  /** Mark the file that each party has open. */
  showSelection?: boolean;
  /** False: the tiles look as if nothing could be chosen. */
  canSelect?: boolean;
  intermediateMode?: boolean;
  /** The files themselves are withheld: neither downloads nor videos. */
  masked?: boolean;
  disabledFeatures?: boolean;
  prompt?: string;
  noBorder?: boolean;
  /** Without it no file can be opened. */
  onSelectFile?: (folderId: Id, fileId: Id, showLightbox?: boolean) => void;
  onDeselectFile?: (folderId: Id) => void;
  onDeleteFile?: (folderId: Id, fileId: Id) => void;
  onFileShareChanged?: (folderId: Id, fileId: Id, shared: boolean) => void;
  /** Offers to turn pictures. */
  onRotateImage?: (file: { id: Id; folderId: Id }) => void;
};

type FolderViewProps = FolderViewOptions & {
  folder: PatientFolderRecord | undefined;
  /** Those that are listed. */
  files: PatientFileRecord[];
  /** The one that is open. */
  current?: PatientFileRecord;
  /** From where the viewer goes on, if not from there. */
  position?: PatientFileRecord;
  className?: string;
  /** More tiles, before and after those of the files. */
  before?: ReactNode;
  after?: ReactNode;
};

/** Files of a folder as tiles; one of them can be open. */
export function FolderView(props: FolderViewProps): ReactElement {
  const { folder, files, current, readOnly, before, after, onDeselectFile } = props;
  useStepBack(() => folder && onDeselectFile?.(folder.id), Boolean(folder && current));
  return (
    <>
      <FolderFrame {...props} isBare={readOnly === true && files.length === 0}>
        {before}
        {folder && files.map((file) => <FileTile key={file.id} {...props} folder={folder} file={file} />)}
        {after}
      </FolderFrame>
      {folder && current && <FolderLightbox {...props} folder={folder} current={current} />}
    </>
  );
}
