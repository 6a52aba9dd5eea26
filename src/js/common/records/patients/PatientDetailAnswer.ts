import type { PdsAnswer, PdsPatient } from "./PdsPatient";

/** What the server says of a patient for whom somebody wants to begin a case. The first reason that is set counts. */
export type PatientDetailAnswer = Pick<PdsAnswer, "changedPatientInfo" | "changedPatientDetail"> & {
  /** The patient may be used. */
  success: boolean;
  /** Also present with some refusals. */
  patient?: PdsPatient | null;
  /** The user's account still awaits the practice manager's authorisation. */
  requiresApproval?: boolean;
  /** Training mode, or a practice in testing or demo mode: such users see no real patients. */
  trial?: boolean;
  testing?: boolean;
  demo?: boolean;
  deceased?: boolean;
  /** The national service was not reachable. */
  pdsApiError?: boolean;
  /** The national record lacks name, postcode or date of birth. */
  incomplete?: boolean;
  /** The number that took this one's place. */
  superseded?: string;
  /** The number is no longer valid. */
  invalidated?: boolean;
};
