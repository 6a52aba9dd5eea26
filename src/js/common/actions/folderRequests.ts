import type { UploadFileEntry } from "../records/files/ImageEditing";
import type { PatientFileRecord, PatientFolderRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import { failureOf, http } from "../utils/server/http";
import type { HandlerContext } from "../utils/store/buildActions";
import { html, type Message } from "../utils/texts/markup";
import { NOT_COMPLETED, notCompleted } from "./attempt";
import type { CaseInHand } from "./caseInHand";
import { UIActions } from "./UIActions";

/** The folder as the server holds it now, and the file that came into it. */
export type StoredFile = { folder: PatientFolderRecord; file: PatientFileRecord; fileId: Id };

type Details = { hidden?: boolean } & Pick<UploadFileEntry, "metadata" | "sensitiveFlag">;

export type NewFile = Details & { file: Blob; consultationId?: Id };

/** Where a file stands among those that are sent one after the other and share one entry of the progress list. */
export type BatchPosition = { index: number; total: number; startTime: number };

const ADDRESS = "/consultation/uploadFileToPatientFolder";

/** A file from the device. `consented`: it may be used for teaching. */
export function uploadFile(
  { nhsNumber, folderId }: CaseInHand,
  { file, consultationId, consented, hidden, metadata, sensitiveFlag }: NewFile & { consented: boolean },
  onProgress?: (percentage: number) => void,
): Promise<StoredFile> {
  const fields = {
    file,
    nhsNumber,
    ...(consultationId && { consultationId }),
    ...(folderId && { folderId }),
    consented,
    ...(hidden && { hidden }),
    ...(sensitiveFlag !== undefined && { sensitiveFlag }),
    ...(metadata && { metadata: JSON.stringify(metadata) }),
  };
  return http.upload(ADDRESS, fields, { onProgress, tellsFileType: true });
}

/** A file that the user's library holds already. `isTeachingRefused` takes the consent to teaching back. */
export function attachFile(
  context: Pick<HandlerContext, "dispatch">,
  { nhsNumber, folderId }: CaseInHand,
  { fileId, hidden, isTeachingRefused }: { fileId: Id; hidden?: boolean; isTeachingRefused?: boolean },
  position: BatchPosition = { index: 0, total: 1, startTime: Date.now() },
): Promise<StoredFile> {
  const fields = {
    fileId,
    nhsNumber,
    ...(folderId && { folderId }),
    ...(hidden !== undefined && { hidden }),
    ...(isTeachingRefused && { consented: false }),
  };
  return http.upload(ADDRESS, fields, { onProgress: batchProgress(context, position) });
}

/** Reports how far a file has come as its share of the whole batch. */
export function batchProgress(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  { index, total, startTime }: BatchPosition,
): (percentage: number) => void {
  const share = 100 / total;
  const onProgress = (percentage: number): void => {
    const done = Math.round(share * index + Math.round((share * percentage) / 100));
    dispatch(UIActions.Actions.ProgressList({ percentage: String(done), timeStamp: startTime }));
  };
  onProgress(0);
  return onProgress;
}

export function uploadRefused(error: unknown): Message | undefined {
  const { status } = failureOf(error);
  if (status === 0) return notCompleted(error);
  return html`<div class="text-center">${faultBehind(status)}<br>[ERROR CODE: ${status}]</div>`;
}

/** Whoever reads that a file has the wrong type does not try again. */
function faultBehind(status: number): string {
  if (status === 413) return "The file is too large.";
  return [400, 415].includes(status) ? "The type of the file uploaded was not accepted." : NOT_COMPLETED;
}
