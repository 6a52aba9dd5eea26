/*
 * Sends the requests that select, deselect, delete and upload files of a patient's virtual folder.
 * Selecting and deselecting return the folder as the server's answer has it, so a caller need not
 * work out the change itself. The patient's code and date of birth go along with these two and
 * with an upload, but not with a deletion.
 */
import type { UploadFileEntry } from "../records/files/ImageEditing";
import type { PatientFolderRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import type { PatientProof } from "../utils/files/fileAddresses";
import { http } from "../utils/server/http";
import { mustSucceed } from "../utils/server/mustSucceed";
import { path } from "../utils/server/path";

export type FolderOfConsultation = { folderId: Id; consultationId: Id };

/** What `gatherFiles` and the review hand over. */
export type FilesToShare = readonly UploadFileEntry[];

type Answer = { folder: PatientFolderRecord };

/**
 * Goes with the two requests that set which file is open; deletion and upload are sent without it.
 */
const REPEATABLE = { repeatable: true };

/** The other side sees which file is open. */
export async function selectFile(
  { folderId, consultationId }: FolderOfConsultation,
  fileId: Id,
  { code, dateOfBirth }: PatientProof,
): Promise<PatientFolderRecord> {
  const fields = { folderId, fileId, consultationId, code, dateOfBirth };
  return mustSucceed(await http.post<Answer>("/consultation/selectFileInPatientVirtualFolder", fields, REPEATABLE))
    .folder;
}

export async function deselectFile(
  { folderId, consultationId }: FolderOfConsultation,
  { code, dateOfBirth }: PatientProof,
): Promise<PatientFolderRecord> {
  const fields = { folderId, consultationId, code, dateOfBirth };
  return mustSucceed(await http.post<Answer>("/consultation/deselectFileInPatientVirtualFolder", fields, REPEATABLE))
    .folder;
}

/**
 * Hands over the answer as it came, without `mustSucceed`, so judging it is left to the caller.
 * `consultationId` may be missing, for a file that is deleted outside a consultation.
 */
export function deleteFile(file: { folderId: Id; fileId: Id; consultationId?: Id }): Promise<unknown> {
  const { folderId, fileId, consultationId } = file;
  return http.post("/consultation/deleteFileFromVirtualPatientFolder", { folderId, fileId, consultationId });
}

/** All of them in one request, each with its name, and those that are sensitive with that. */
export async function uploadVirtualFiles(
  { code = "", dateOfBirth = "" }: PatientProof,
  consented: boolean,
  files: FilesToShare,
): Promise<void> {
  // The index ties the parts of one file together. Two files of which the second is sensitive give
  // `file0`, `fileName0`, `file1`, `fileName1` and `sensitiveFlag1`. A plain `Blob` has no name,
  // so an empty one is sent for it.
  const parts = files.flatMap(({ blob, sensitiveFlag }, index) => [
    [`file${index}`, blob],
    [`fileName${index}`, blob instanceof File ? blob.name : ""],
    ...(sensitiveFlag ? [[`sensitiveFlag${index}`, true]] : []),
  ]);
  // `filesCount` says how many indexed groups there are. With no files it is 0, and the request is
  // still sent.
  const fields = { dateOfBirth, ...Object.fromEntries(parts), consented, filesCount: files.length };
  mustSucceed(await http.upload(path`/patients/interactions/${code}/virtualFiles`, fields));
}
