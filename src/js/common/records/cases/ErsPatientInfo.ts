import type { Id } from "../people/UserRecord";

/** The patient of a referral from the e-Referral Service. */
export type ErsPatient = {
  NHSNumber?: string;
  name?: { given?: string; family?: string };
  /** YYYY-MM-DD. */
  dateOfBirth?: string;
  gender?: string;
  address?: { postcode?: string };
};

export type ErsPatientInfo = {
  success: boolean;
  patient: ErsPatient;
  /** JSON with the referral's form answers. */
  formData: string;
  referralId: Id;
};
