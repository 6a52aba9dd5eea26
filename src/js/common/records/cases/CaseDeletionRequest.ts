import type { Id } from "../people/UserRecord";

/** Somebody asks the system's administrators to delete a case. */
export type CaseDeletionRequest = {
  id: Id;
  user: { fullname: string; email: string };
  dateCreated: number | string;
  caseId: Id;
  reason?: string | null;
  status: "Requesting" | "Reject" | "Accept" | "Cancel";
};

/** As it is filed: the patient is named, so that a mistyped number deletes nobody else's case. */
export type NewDeletionRequest = {
  caseId: string;
  patientName: string;
  /** DD/MM/YYYY */
  patientDob: string;
  reasonForDeletion: string;
};

export type DeletionRequestPage = { items: CaseDeletionRequest[]; count: number; offset: number; max: number };
