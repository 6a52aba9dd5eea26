/*
 * Types one sent message as plain data: id, type and creation date are required, everything else
 * may be missing.
 */
import type { PdsPatient } from "./PdsPatient";
import type { Id } from "./UserRecord";

export type CorrespondenceType = "EMAIL" | "SMS";

/** A letter or text message that was sent. */
export type CorrespondenceRecord = {
  id: Id;
  type: CorrespondenceType;
  dateCreated: string;
  patient?: PdsPatient;
  patientName?: string;
  recipients?: string[];
  recipientName?: string;
  recipientAddress?: string;
  body?: string;
  readStatus?: string;
  ccPatient?: boolean;
  /**
   * Can be null as well as absent.
   */
  additionalCC?: string | null;
};
