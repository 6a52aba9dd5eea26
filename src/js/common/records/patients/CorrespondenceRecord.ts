import type { Id } from "../people/UserRecord";
import type { PdsPatient } from "./PdsPatient";

export type CorrespondenceType = "EMAIL" | "SMS";

/** What is sent about a patient outside any case. */
export type LetterBody = {
  correspondenceType: CorrespondenceType;
  /** E-mail addresses or mobile numbers. */
  recipients: string[];
  patientId: Id;
  text: string;
  recipientName?: string | null;
  recipientAddress?: string | null;
  recipientDepartment?: string | null;
  ccPatient: boolean;
  /** Name and address of the patient's practice, when it gets a copy. */
  additionalCc: string | null;
};

/** A letter or text message that was sent. */
export type CorrespondenceRecord = {
  id: Id;
  type: CorrespondenceType;
  /** Milliseconds, or text such as "23/12/2026 2:05 pm". */
  dateCreated?: number | string;
  /** As they are today. */
  patient?: PdsPatient & { patientRecord?: PdsPatient };
  /** What the letter says of them, if they have not been restricted since. */
  patientThen?: { fullName: string; address?: string };
  recipients?: string[];
  body?: string;
  /** Of text messages only. */
  readByRecipient?: boolean;
  recipientName?: string | null;
  recipientAddress?: string | null;
  ccPatient?: boolean;
  additionalCC?: string | null;
};
