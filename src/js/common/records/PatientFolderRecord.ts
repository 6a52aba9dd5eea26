import type { Id } from "./UserRecord";

export type PatientFileRecord = {
  id: Id;
  folderId?: Id;
  /** Counts the changes of the file. */
  version?: number;
  name: string;
  contentType?: string;
  size?: number;
  dateCreated?: number | string;
  consented?: boolean;
  sensitiveFlag?: boolean;
  /** Shows who the patient is. */
  hasPid?: boolean;
  shared?: boolean;
  selected?: boolean;
};

/** The files of a case's patient. */
export type PatientFolderRecord = { id: Id; files?: PatientFileRecord[] };
