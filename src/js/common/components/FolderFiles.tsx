/*
 * Shows a folder's files as a row of thumbnails and opens the chosen one in a lightbox. Hidden
 * files are dropped first, and both the thumbnails and the lightbox work on that reduced list.
 * They share a single piece of state, the index of the open file, which is set by a click, moved
 * by the lightbox and put back to -1 on closing.
 */
import { type ReactElement, useState } from "react";
import type { PatientFileRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import { patientFile, patientFileLink, patientFileThumbnail } from "../utils/files/fileAddresses";
import { FileList, FileThumbnail } from "./ConversationList/fileTiles";
import { FilesLightbox, type LightboxItem } from "./files/FilesLightbox";

const THUMBNAIL_WIDTH = 160;

type FolderFilesProps = {
  folderId: Id | undefined;
  files: PatientFileRecord[];
  ofRequest?: boolean;
  /** The reader may not see what the files hold. */
  masked?: boolean;
};

/** The files of one folder that belong to something that is read; each opens in the viewer. */
export function FolderFiles({ folderId, files, ofRequest, masked }: FolderFilesProps): ReactElement | null {
  // This is a position in the list without hidden files, not in `files`; -1 means that the viewer
  // is closed.
  const [openIndex, setOpenIndex] = useState(-1);
  const listed = files.filter(({ hidden }) => !hidden);
  if (listed.length === 0) return null;

  function viewed({ id, version, name, ...file }: PatientFileRecord): LightboxItem {
    // Without a content type a file counts as something to download, unless it is masked. An image
    // never gets a download link here.
    const isDownloaded = !masked && !file.contentType?.startsWith("image/");
    return {
      ...file,
      id,
      caption: `${name} - ID: ${id}`,
      src: patientFileThumbnail(folderId, { id, version }),
      // The address of what is streamed or downloaded is the same for every version.
      streamingSrc: masked ? undefined : patientFile(folderId, { id }),
      downloadLink: isDownloaded ? patientFileLink(folderId, { id }) : undefined,
    };
  }
  // Moving wraps round at both ends: with three files, a step of -1 from index 0 gives (0 - 1 + 3)
  // % 3 = 2.
  return (
    <>
      <FileList>
        {listed.map((file, index) => (
          <FileThumbnail
            key={file.id}
            file={file}
            thumbnailSrc={patientFileThumbnail(folderId, file, THUMBNAIL_WIDTH)}
            ofRequest={ofRequest}
            selected={index === openIndex}
            onClick={() => setOpenIndex(index)}
          />
        ))}
      </FileList>
      {openIndex >= 0 && (
        <FilesLightbox
          items={listed.map(viewed)}
          index={openIndex}
          onMove={(step) => setOpenIndex((openIndex + step + listed.length) % listed.length)}
          onClose={() => setOpenIndex(-1)}
        />
      )}
    </>
  );
}
