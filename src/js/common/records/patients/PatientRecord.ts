import type { MapLocation } from "../people/MapLocation";
import type { Id } from "../people/UserRecord";
import type { PdsPatient } from "./PdsPatient";

/** What a practice holds about a patient. */
export type PatientRecord = PdsPatient & {
  /** The record's own id, which saving it takes. Records and cases are found by the id of `patient`. */
  id: Id;
  /** The patient, with the NHS number in digits alone and as it is read. */
  patient: { id: Id; type?: string; nhsNumber?: string; formattedNhsNumber?: string };
  fullName: string;
  /** As it was typed for somebody whom the register couldn't confirm. It tells twins apart and is shown nowhere. */
  unverifiedNhsNumber?: string;
  /** Where the patient lives. */
  location?: MapLocation | null;
};
