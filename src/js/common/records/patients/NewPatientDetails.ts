import type { PdsPatient } from "./PdsPatient";

/** A patient record to be created. */
export type NewPatientDetails = Omit<PdsPatient, "id" | "dateOfBirth" | "birthday"> & {
  /** YYYY-MM-DD. */
  birthday: string;
  /** As the referrer typed it; it proves nothing. */
  unverifiedNhsNumber?: string;
  gpCode?: string;
  gpName?: string;
  gpOrganisationAddress?: string;
};
