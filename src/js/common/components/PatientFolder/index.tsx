import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import type { StoreProps } from "../../immutable-store";
import type { UploadFileEntry } from "../../records/ImageEditing";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/PatientFolderRecord";
import type { ImageClassification } from "../../records/ServiceRecord";
import type { Id } from "../../records/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import { isSameId } from "../../reducers/caseRows";
import type { ImagesState } from "../../reducers/images";
import { later } from "../../utils/later";
import type { Persistent } from "../../utils/persistent";
import { classNames, styled } from "../../utils/styled";
import { FileTile } from "./FileTile";
import classes from "./PatientFolder.module.css";
import { UploadProgress } from "./UploadProgress";
import { UploadTiles } from "./UploadTiles";

export { MIME_TYPES } from "../../utils/mimeTypes";
export { ConsentIcon } from "./ConsentIcon";

const FolderLightbox = later(async () => (await import("./FolderLightbox")).FolderLightbox);

export type PatientFolderProps = StoreProps<Pick<CommonState, "ui"> & { images: MapOf<ImagesState> }> & {
  folder?: Persistent<PatientFolderRecord> | null;
  /** Whose view it is; everybody but the referrer sees the specialist's. */
  mode?: "doctor" | "specialist";
  /** Files can be looked at, and nothing else. */
  readOnly?: boolean;
  /** The selected file is open. */
  showLightbox?: boolean | Id;
  /** Mark the file that each party has open. */
  showSelection?: boolean;
  intermediateMode?: boolean;
  /** The files themselves are withheld: neither downloads nor videos. */
  masked?: boolean;
  disabledFeatures?: boolean;
  prompt?: string;
  imageClassifications?: ImageClassification[];
  noBorder?: boolean;
  onUploadFile?: (files: UploadFileEntry[]) => void;
  onSelectFile: (folderId: Id, fileId: Id, showLightbox?: boolean) => void;
  onDeselectFile: (folderId: Id) => void;
  onDeleteFile?: (folderId: Id, fileId: Id) => void;
  onFileShareChanged?: (folderId: Id, fileId: Id, shared: boolean) => void;
  /** Offers the files that "My Files" holds already. */
  onLinkFile?: (nhsNumber: string | undefined) => void;
  /** Offers to turn pictures. */
  onRotateImage?: (file: { id: Id; folderId: Id }) => void;
};

const UploadPrompt = styled("div", classes.prompt);

/** The files of a case: to look at, to add to, to share and to delete. */
export function PatientFolder(props: PatientFolderProps): ReactElement {
  const { store, readOnly, prompt } = props;
  const folder = useMemo(() => props.folder?.toJS() as PatientFolderRecord | undefined, [props.folder]);
  const files = folder?.files?.filter(({ hidden }) => !hidden) ?? [];
  const current = props.showLightbox && currentFile(props, folder, files);

  return (
    <section className={classNames(classes.folder, props.noBorder && classes.noBorder)} aria-label="Files">
      {prompt?.trim() && <UploadPrompt>{prompt}</UploadPrompt>}
      {readOnly && files.length === 0 && <h4>No files shared</h4>}
      <ul className={classes.tiles}>
        {!readOnly && <UploadTiles {...props} folder={folder} />}
        {folder && files.map((file) => <FileTile key={file.id} {...props} folder={folder} file={file} />)}
        <UploadProgress uploads={store.get("ui").get("progressList")} />
      </ul>
      {folder && current && <FolderLightbox {...props} folder={folder} files={files} current={current} />}
    </section>
  );
}

/** The file that the user's own party has open. */
function currentFile(
  { mode }: Pick<PatientFolderProps, "mode">,
  folder: PatientFolderRecord | undefined,
  files: PatientFileRecord[],
): PatientFileRecord | undefined {
  const selectedId = mode === "doctor" ? folder?.selectedFileId : folder?.specialistSelectedFileId;
  return files.find(({ id }) => isSameId(id, selectedId));
}
