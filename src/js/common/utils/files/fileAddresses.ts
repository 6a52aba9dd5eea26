import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import { formEncode } from "../server/formEncode";
import { SERVER_ADDRESS } from "../server/settings";

type FileOfFolder = Pick<PatientFileRecord, "id" | "version">;

/** The file itself, for a player or a study. */
export const patientFile = (folderId: Id | undefined, file: FileOfFolder): string =>
  fileAddress("patientFile", fieldsOf(folderId, file));

/** A picture of the file, whatever its kind. */
export const patientFileThumbnail = (folderId: Id | undefined, file: FileOfFolder, width?: number): string =>
  fileAddress("patientFileThumbnail", { ...fieldsOf(folderId, file), ...(width && { width }) });

/** Answers with the token for one download. */
export const patientFileLink = (folderId: Id | undefined, file: FileOfFolder): string =>
  fileAddress("patientFileLink", fieldsOf(folderId, file));

/** How a patient who has no account proves who they are; both or nothing. */
export type PatientProof = { code?: string; dateOfBirth?: string };

const proofOf = ({ code, dateOfBirth }: PatientProof): Required<PatientProof> | undefined =>
  code && dateOfBirth ? { code, dateOfBirth } : undefined;

/** The same three for the folder of a video consultation, which the patient opens as well. */
export const virtualFile = (folderId: Id, file: FileOfFolder, patient: PatientProof): string =>
  fileAddress("patientFile", { ...fieldsOf(folderId, file), ...proofOf(patient) });

export function virtualFileThumbnail(folderId: Id, file: FileOfFolder, patient: PatientProof, width?: number): string {
  const proof = proofOf(patient);
  if (!proof) return patientFileThumbnail(folderId, file, width);
  const { id: fileId, version } = file;
  return fileAddress("patientVirtualFileThumbnail", { fileId, ...proof, version, ...(width && { width }) });
}

export const virtualFileLink = (folderId: Id, file: FileOfFolder, patient: PatientProof): string =>
  fileAddress("patientVirtualFileLink", { ...fieldsOf(folderId, file), ...proofOf(patient) });

/** A picture of a file that the referrer has added to an answered case. */
export const requesterFileThumbnail = (caseId: Id, { id, version }: FileOfFolder, width: number): string =>
  fileAddress("requesterFileThumbnail", {
    fileId: id,
    id: caseId,
    ...(version !== undefined && { version }),
    width,
  });

const PICTURES = /^\/consultation\/(\w+(Picture|Thumbnail)|pathwayMap)\?/;

type PictureOf =
  | "formFieldPicture"
  | "hospitalDepartmentPicture"
  | "outcomeIcon"
  | "pathwayPicture"
  | "pathwayMap"
  | "triageHubPicture";

/** Where the server keeps the picture of a service, pathway, triage hub, outcome or question, and the map of a pathway. */
export const pictureAddress = (kind: PictureOf, ids: { fileId: Id } & Record<string, Id>): string =>
  fileAddress(kind, ids);

/** It comes with the text that names it, or from where the server keeps pictures. */
export function isOwnPicture(address: string): boolean {
  const { origin } = new URL(SERVER_ADDRESS || "/", document.baseURI);
  return address.startsWith("data:") || PICTURES.test(address.replace(origin, ""));
}

/** A changed file has another version, so that no browser shows the former one. */
const fieldsOf = (folderId: Id | undefined, { id, version }: FileOfFolder) => ({
  fileId: id,
  folderId,
  ...(version !== undefined && { version }),
});

const fileAddress = (name: string, fields: Record<string, Id | undefined>): string =>
  `${SERVER_ADDRESS}/consultation/${name}?${formEncode(fields)}`;
