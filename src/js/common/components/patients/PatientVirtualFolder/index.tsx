/*
 * Shows the visible files of a shared folder as tiles, with places to upload unless the view is
 * read-only, and opens the selected file in a lightbox. Which file is open isn't local state: a
 * click on a tile calls onSelectFile, and the lightbox follows when selectedFileId and
 * showLightbox come back through the props. Moving on inside the lightbox takes the same path, and
 * closing it calls onDeselectFile. The props are spread down to the frame, the tiles and the
 * lightbox, so the proof reaches the places where file addresses are built.
 */
import { type ComponentProps, type ReactElement, useMemo } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../../../records/files/PatientFolderRecord";
import type { Id } from "../../../records/people/UserRecord";
import { isSameId } from "../../../reducers/caseRows";
import {
  type PatientProof,
  virtualFile,
  virtualFileLink,
  virtualFileThumbnail,
} from "../../../utils/files/fileAddresses";
import type { Dispatch } from "../../../utils/store/buildActions";
import { type Persistent, plain } from "../../../utils/store/persistent";
import { FilesLightbox, type LightboxItem } from "../../files/FilesLightbox";
import { RotateButton } from "../../ImageLightbox";
import { FolderFrame } from "../../PatientFolder/FolderFrame";
import { UploadTiles } from "../../PatientFolder/UploadTiles";
import { VirtualFileTile } from "./VirtualFileTile";

export { MIME_TYPES } from "../../../utils/files/mimeTypes";

export type PatientVirtualFolderProps = PatientProof &
  Pick<ComponentProps<typeof UploadTiles>, "imageClassifications" | "onUploadFile" | "onLinkFile"> & {
    dispatch: Dispatch;
    folder?: Persistent<PatientFolderRecord> | null;
    /** Whose view it is. Only the clinician can take files away. */
    mode?: "doctor" | "patient";
    /** Files can be looked at, and nothing else. */
    readOnly?: boolean;
    /** The files themselves are withheld: neither downloads nor videos. */
    masked?: boolean;
    /** The selected file is open. */
    showLightbox?: boolean;
    prompt?: string;
    className?: string;
    noBorder?: boolean;
    canSelect?: boolean;
    /** Mark the file that each side has open. */
    showSelection?: boolean;
    /**
     * The last argument asks for the file to be opened as well as selected; this view passes true.
     */
    onSelectFile?: (folderId: Id, fileId: Id, consultationId: Id, showLightbox: boolean) => void;
    onDeselectFile?: (folderId: Id, consultationId: Id) => void;
    onDeleteFile?: (folderId: Id, fileId: Id) => void;
    /** Offers to turn pictures. */
    onRotateImage?: (file: { id: Id; folderId: Id }) => void;
  };

/** The files that a clinician and a patient share in a video consultation. The server knows which one is open. */
export function PatientVirtualFolder(props: PatientVirtualFolderProps): ReactElement {
  const { readOnly, showLightbox, onSelectFile } = props;
  // The conversion to a plain object is repeated only when another folder comes in.
  const folder = useMemo(() => plain<PatientFolderRecord>(props.folder), [props.folder]);
  // Hidden files are left out before anything else, so they are neither shown, counted nor reached
  // from the lightbox.
  const files = folder?.files?.filter(({ hidden }) => !hidden) ?? [];
  // Looked up among the visible files: if the selected one is hidden or gone, nothing opens even
  // though showLightbox is set.
  const current = showLightbox ? files.find(({ id }) => isSameId(id, folder?.selectedFileId)) : undefined;

  // Only reports the choice. Without a folder there is nothing to name, and the click is ignored.
  function select({ id }: PatientFileRecord): void {
    if (folder) onSelectFile?.(folder.id, id, folder.consultationId ?? "", true);
  }
  // The frame is bare just when the view is read-only and no file can be seen. The upload tiles
  // don't wait for a folder, but the file tiles and the lightbox do.
  return (
    <>
      <FolderFrame {...props} isBare={readOnly === true && files.length === 0}>
        {!readOnly && <UploadTiles {...props} folder={folder} />}
        {folder &&
          files.map((file) => (
            <VirtualFileTile key={file.id} {...props} folder={folder} file={file} onOpen={() => select(file)} />
          ))}
      </FolderFrame>
      {folder && current && <OpenFile {...props} folder={folder} files={files} current={current} onSelect={select} />}
    </>
  );
}

type OpenFileProps = Omit<PatientVirtualFolderProps, "folder"> & {
  folder: PatientFolderRecord;
  /** Those that can be seen; they come round in a circle. */
  files: PatientFileRecord[];
  /**
   * Must be the very object that stands in files, since its place is found with indexOf.
   */
  current: PatientFileRecord;
  onSelect: (file: PatientFileRecord) => void;
};

function OpenFile(props: OpenFileProps): ReactElement {
  const { folder, files, current, code, dateOfBirth, masked, onSelect, onDeselectFile, onRotateImage } = props;
  // Moving adds a step to this place and wraps round. With three files, 2 + 1 gives 3 % 3 = 0, the
  // first; 0 - 1 gives -1, which at() counts from the end, the last.
  const index = files.indexOf(current);
  // Masking takes away the stream and the download but leaves the thumbnail. That is asked for
  // without the tile's width here.
  const viewed = (file: PatientFileRecord): LightboxItem => ({
    ...file,
    caption: `${file.name} - ID: ${file.id}`,
    src: virtualFileThumbnail(folder.id, file, props),
    streamingSrc: masked ? undefined : virtualFile(folder.id, file, props),
    downloadLink: masked ? undefined : virtualFileLink(folder.id, file, props),
  });
  const rotate = (): void => onRotateImage?.({ id: current.id, folderId: folder.id });
  // Turning needs both a handler and a picture: "image/png" gets the button, while "video/mp4" or
  // a missing content type gets none.
  const isTurnable = onRotateImage && current.contentType?.startsWith("image/");
  return (
    <FilesLightbox
      items={files.map(viewed)}
      index={index}
      code={code}
      dateOfBirth={dateOfBirth}
      toolbarButtons={isTurnable ? [<RotateButton key="rotate" onClick={rotate} />] : []}
      onMove={(step) => onSelect(files.at((index + step) % files.length) ?? current)}
      onClose={() => onDeselectFile?.(folder.id, folder.consultationId ?? "")}
    />
  );
}
