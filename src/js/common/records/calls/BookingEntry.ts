import type { CasePerson, CaseRecord, CaseType } from "../cases/CaseRecord";
import type { PatientRecord } from "../patients/PatientRecord";
import type { Id } from "../people/UserRecord";

/** A booked slot for a call, a video call or a Live Chat. */
export type BookingEntry = {
  id: Id;
  type: CaseType;
  /** "YYYY-MM-DD"; a few bookings have lost theirs. */
  date?: string | null;
  /** Minutes after midnight. */
  bookingFrom: number;
  bookingTo: number;
  departmentName?: string;
  pathway?: string;
  triageHub?: string;
  /** In the referrer's lists. */
  specialist?: CasePerson;
  /** In the specialist's lists. */
  doctor?: CasePerson;
  /** The case that was made with the booking. */
  consultation: CaseRecord;
  nhsNumber?: string;
  patientRecord?: PatientRecord;
};
