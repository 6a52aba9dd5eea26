import { type MouseEvent, type ReactElement, useState } from "react";
import type { PatientFileRecord } from "../records/PatientFolderRecord";
import type { Id } from "../records/UserRecord";
import { patientFile, patientFileLink, patientFileThumbnail } from "../utils/fileAddresses";
import { later } from "../utils/later";
import classes from "./FolderFiles.module.css";

const ImageLightbox = later(async () => (await import("./ImageLightbox")).ImageLightbox);

const THUMBNAIL_WIDTH = 160;

type FolderFilesProps = {
  folderId: Id | undefined;
  files: PatientFileRecord[];
  /** The reader may not see what the files hold. */
  masked?: boolean;
};

/** The files of one folder that belong to something that is read; each opens in the viewer. */
export function FolderFiles({ folderId, files, masked }: FolderFilesProps): ReactElement | null {
  const [openIndex, setOpenIndex] = useState(-1);
  const listed = files.filter(({ hidden }) => !hidden);
  const open = listed[openIndex];
  if (listed.length === 0) return null;

  const at = (position: number): PatientFileRecord | undefined => listed[(position + listed.length) % listed.length];
  const pictureAt = (position: number): string | undefined => {
    const file = at(position);
    return file && patientFileThumbnail(folderId, file);
  };
  // The address of what is streamed or downloaded is the same for every version.
  const address = open && { id: open.id };

  function select(event: MouseEvent, index: number): void {
    event.stopPropagation();
    setOpenIndex(index);
  }
  return (
    <>
      <ul className={classes.files}>
        {listed.map((file, index) => (
          <li key={file.id}>
            <button type="button" className={classes.file} onClick={(event) => select(event, index)}>
              <img src={patientFileThumbnail(folderId, file, THUMBNAIL_WIDTH)} alt="" />
              <span className={classes.name}>{file.name}</span>
              <span>ID: {file.id}</span>
            </button>
          </li>
        ))}
      </ul>
      {open && address && (
        <ImageLightbox
          mainSrc={patientFileThumbnail(folderId, open)}
          nextSrc={pictureAt(openIndex + 1)}
          prevSrc={pictureAt(openIndex - 1)}
          contentType={open.contentType}
          streamingSrc={masked ? undefined : patientFile(folderId, address)}
          downloadSrc={
            masked || open.contentType?.startsWith("image/") ? undefined : patientFileLink(folderId, address)
          }
          metadata={open.metadata}
          sensitiveFlag={open.sensitiveFlag}
          hasPid={open.hasPid}
          imageTitle={`${open.name} - ID: ${open.id}`}
          onCloseRequest={() => setOpenIndex(-1)}
          onMoveNextRequest={() => setOpenIndex((openIndex + 1) % listed.length)}
          onMovePrevRequest={() => setOpenIndex((openIndex - 1 + listed.length) % listed.length)}
        />
      )}
    </>
  );
}
