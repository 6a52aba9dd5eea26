/*
 * Collects the files of a case's further questions into one flat list, shows them as thumbnails
 * and opens them in a viewer. Thumbnails and viewer share that list, so the open index means the
 * same file in both. Opening a file and moving to another both report it through onSelectFile.
 */
import { type ReactElement, useState } from "react";
import type { CaseRecord, FurtherQuestion } from "../records/cases/CaseRecord";
import type { PatientFileRecord } from "../records/files/PatientFolderRecord";
import { isSameId } from "../reducers/caseRows";
import { patientFileThumbnail } from "../utils/files/fileAddresses";
import { FileList, FileThumbnail } from "./ConversationList/fileTiles";
import { imageDetails } from "./ConversationList/imageDetails";
import { FilesLightbox } from "./files/FilesLightbox";

const THUMBNAIL_WIDTH = 160;

type ReplyFilesProps = {
  call: Pick<CaseRecord, "request" | "folder" | "masked">;
  /** Hears of each file that the viewer shows. */
  onSelectFile?: (question: FurtherQuestion, file: PatientFileRecord) => void;
};

/** Every file that the referrer has added to further questions. */
export function ReplyFiles({ call, onSelectFile }: ReplyFilesProps): ReactElement | null {
  // An index into the attached files; -1 means that the viewer is closed.
  const [openIndex, setOpenIndex] = useState(-1);
  // Each file keeps its question, because the viewer's details and onSelectFile need both.
  const attached = (call.request?.question ?? []).flatMap((question) =>
    (question.files ?? []).map((file) => ({ question, file })),
  );
  if (attached.length === 0) return null;

  function open(question: FurtherQuestion, file: PatientFileRecord): void {
    onSelectFile?.(question, file);
    // A file of two questions is read where it stands first.
    setOpenIndex(attached.findIndex((other) => isSameId(other.file.id, file.id)));
  }
  function move(step: number): void {
    // Stops at both ends instead of going round: with three files, index 2 and a step of 1 give
    // min(3, 2) = 2, so the last file stays open and is reported once more.
    const index = Math.min(Math.max(openIndex + step, 0), attached.length - 1);
    const next = attached[index];
    setOpenIndex(index);
    if (next) onSelectFile?.(next.question, next.file);
  }
  return (
    <>
      <FileList>
        {attached.map(({ question, file }) => (
          <FileThumbnail
            key={`${file.id} with ${question.id}`}
            file={file}
            thumbnailSrc={patientFileThumbnail(call.folder?.id, file, THUMBNAIL_WIDTH)}
            unread={!file.read}
            onClick={() => open(question, file)}
          />
        ))}
      </FileList>
      {openIndex >= 0 && (
        <FilesLightbox
          items={attached.map(({ question, file }) => imageDetails(file, call, question))}
          index={openIndex}
          onMove={move}
          onClose={() => setOpenIndex(-1)}
        />
      )}
    </>
  );
}
