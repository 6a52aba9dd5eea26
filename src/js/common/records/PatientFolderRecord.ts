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
  /** The specialist of the case may see it. */
  shared?: boolean;
  /** Left out of every list of files: it belongs to a reply, or was deleted. */
  hidden?: boolean;
  selected?: boolean;
};

/** The files of a case's patient. */
export type PatientFolderRecord = {
  id: Id;
  nhsNumber?: string;
  files?: PatientFileRecord[];
  /** The file that is open in the viewer of the case's people. */
  selectedFileId?: Id | null;
};
