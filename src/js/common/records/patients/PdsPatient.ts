/** A patient as the national look-up returns it. */
export type PdsPatient = {
  id?: number | string;
  nhsNumber?: string;
  firstName?: string | null;
  surname?: string | null;
  name?: string;
  /** Of a patient whom the practice knows. */
  fullName?: string;
  /** "YYYY-MM-DD" or "DD/MM/YYYY"; a masked date holds "*". */
  dateOfBirth?: string;
  birthday?: string;
  gender?: string | null;
  /** Known in place of `gender` for the time being. */
  temporaryGender?: string | null;
  /** The verification state of the NHS number: "Verified" or another. */
  type?: string;
  address?: string;
  addressLinesStr?: string;
  streetNumber?: string;
  street?: string;
  city?: string;
  country?: string;
  postalCode?: string;
  lat?: string;
  lng?: string;
  placeId?: string;
  phoneNumber?: string;
  email?: string;
  /** The number recorded for contacting the patient. */
  interactionPhone?: string;
  /** `interactionPhone` was typed in by a user rather than taken from the national record. */
  ifManualPatientPhoneNumber?: boolean;
  /** Present when the national record holds a phone number. */
  pdsPhone?: string;
  /** Every known telephone number, separated by ",". */
  allPhoneNumbers?: string;
  test?: boolean;
  dateOfDeath?: string | null;
  interpreterRequired?: boolean;
  interpreterLanguage?: string | null;
  /** "U" or nothing: not sensitive; "R": restricted. */
  sensitive?: string | null;
  /** "R": restricted for safeguarding; nothing that tells where the patient lives is shown. */
  sensitiveCode?: string | null;
  /** The name of the GP practice that the patient is registered with; nothing when none was found. */
  registeredPractice?: string;
  registeredPracticeOdsCode?: string;
  registeredPracticeAddress?: string;
  /** Its secure mailbox, which only a practice on the system has. */
  registeredPracticeMailbox?: string;
  /** The same practice as clinicians reach it; nothing when it is not on the system. */
  practice?: PracticeContact;
};

export type PracticeContact = { name?: string; address?: string; directDialNumber?: string };

/** The national look-up's answer for an NHS number. */
export type PdsAnswer = {
  /** The NHS number is no longer valid. */
  invalidated?: boolean;
  /** The same under its other name. */
  Invalidated?: boolean;
  /** Absent when nobody was found. Its NHS number differs from the one asked for when that was replaced. */
  patient?: PdsPatient | null;
  /** Key data that changed since the patient was last seen. */
  changedPatientInfo?: ("dateOfDeath" | "gender" | "nhsNumber")[] | null;
  changedPatientDetail?: { originalGender?: string | null; newGender?: string | null; deceased?: boolean } | null;
};
