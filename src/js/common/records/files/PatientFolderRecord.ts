import type { PdsPatient } from "../patients/PdsPatient";
import type { Id } from "../people/UserRecord";
import type { ImageMetadata } from "./ImageEditing";

export type PatientFileRecord = {
  id: Id;
  folderId?: Id;
  /** Counts the changes of the file. */
  version?: number;
  name: string;
  /** As it was uploaded. */
  fileName?: string;
  /** Of that name, with its point. */
  extension?: string;
  contentType?: string;
  size?: number;
  dateCreated?: number | string;
  consented?: boolean;
  sensitiveFlag?: boolean;
  /** Shows who the patient is. */
  hasPid?: boolean;
  /** The specialist of the case may see it. */
  shared?: boolean;
  /** Left out of every list of files: it belongs to a reply, or was deleted. */
  hidden?: boolean;
  selected?: boolean;
  /** The specialist has seen it. */
  read?: boolean;
  metadata?: ImageMetadata | null;
  /** When it was uploaded: "DD-MM-YYYY HH:mm". */
  date?: string;
  /** The content is withheld: it can be neither downloaded nor played. */
  masked?: boolean;
  /** Whose file it is, with the NHS number in digits alone. */
  patient?: Pick<PdsPatient, "nhsNumber" | "type">;
  /** The same patient as the practice knows them. */
  patientRecord?: PdsPatient & { fullName?: string };
  uploader?: { fullname?: string };
  /** Who of the two sides of a video consultation has added it. */
  uploadFromDoctor?: boolean;
  uploadFromPatient?: boolean;
};

/** The files of a case's patient. */
export type PatientFolderRecord = {
  id: Id;
  nhsNumber?: string;
  /** The video consultation whose files these are. */
  consultationId?: Id | null;
  files?: PatientFileRecord[];
  /** The file that the referrer has open; the specialist sees which one it is. */
  selectedFileId?: Id | null;
  specialistSelectedFileId?: Id | null;
  /** Files that the specialist has not opened yet. */
  unreadFileIds?: Id[];
};

/** One page of the file library; `patientCount` patients have files among all that match. */
export type ImagePage = { count: number; patientCount?: number; items: PatientFileRecord[] };
