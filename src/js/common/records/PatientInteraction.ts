import type { PatientFolderRecord } from "./PatientFolderRecord";
import type { PdsPatient } from "./PdsPatient";
import type { Id } from "./UserRecord";

/** The link by which a patient takes part: in a video consultation, or by sending pictures or answers. */
export type PatientInteraction = {
  id: Id;
  /** What the link's address carries. */
  code?: string;
  status?: string;
  patient: PdsPatient & { id: Id };
  folder?: PatientFolderRecord | null;
  notes?: string | null;
  /** Opens the consultation's video room. */
  twilioVideoToken?: string;
};

/** A past video consultation in the user's list. */
export type VirtualConsultation = {
  id: Id;
  patient: PdsPatient & { id: Id };
  patientName?: string;
  notes?: string | null;
  duration?: number;
  dateCreated?: string;
  dateCompleted?: string | null;
  /** The patient's rating. */
  evaluateStar?: number | null;
  folder?: PatientFolderRecord | null;
};
