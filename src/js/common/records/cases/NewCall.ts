import type { BookableSpecialist, BookedSlot, LiveChatOffer } from "../calls/SpecialistBooking";
import type { PatientFolderRecord } from "../files/PatientFolderRecord";
import type { ReferralForm } from "../forms/ReferralForm";
import type { PdsAnswer, PdsPatient } from "../patients/PdsPatient";
import type { Id } from "../people/UserRecord";
import type { ServiceOffer } from "../services/ServiceOffer";
import type { CaseRecord, CaseStatus, PreviousConsultations } from "./CaseRecord";
import type { ConsultationOption } from "./ConsultationOption";
import type { ReportDestination } from "./ReportDestination";

/**
 * 1: patient. 2: service. 3: way of contact. 4: call. 5: written request. 6: call-back. 7: time of a booking.
 * 8: the booking made. 9: Live Chat slot. 10: video call.
 */
export type WizardStep = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10;

/** The services of one provider. */
export type HospitalGroup = { hospitalName?: string; specialities: ServiceOffer[] };

/** A patient who was looked up for a case and waits for the referrer's confirmation. */
export type FoundPatient = PdsPatient &
  Pick<PdsAnswer, "changedPatientInfo" | "changedPatientDetail"> & {
    nhsNumber: string;
    emisInitiatedCase?: string | null;
    systemOneInitiatedCase?: boolean;
    noShowConsent?: boolean;
  };

/** What the form for a patient record made by hand starts with. */
export type PatientCreation = {
  nhsNumber: string | null;
  /** The birth date, when it is not among the details: YYYYMMDD or DD/MM/YYYY. */
  dob?: string;
  initialValue?: Partial<Record<"dob" | "firstName" | "surname" | "gender" | "postcode", string>>;
  skipSearch?: boolean;
  fromErs?: boolean;
};

/** The service, pathway and triage hub that a referrer has chosen. */
export type ServiceChoice = {
  specialityId?: Id;
  specialityName?: string;
  pathwayId?: Id | null;
  pathwayName?: string | null;
  triageHubId?: Id | null;
  triageHubName?: string | null;
  selectFrom?: string;
  inputForm?: ReferralForm | null;
  prescreenForm?: ReferralForm | null;
  pathwaySelectionReason?: string | null;
  /** The earlier case that this one answers. */
  replyCall?: CaseRecord | null;
};

/** The files and earlier cases that go with a case, and what the screens show of them. */
export type CaseFiles = {
  folder?: PatientFolderRecord | null;
  /** A file of the folder is open. */
  showLightbox?: boolean;
  /** The patient's folders, to choose another one from. */
  folders?: PatientFolderRecord[] | null;
  showFolderSelector?: boolean;
  /** The specialist was sent a code that unlocks the shared files. */
  folderShared?: boolean;
  /** One page of the patient's earlier cases. */
  previousConsultations?: PreviousConsultations;
  /** Earlier cases that this one shares, also those on other pages. */
  sharedCaseIds?: Id[];
};

/** What the chosen service does not offer at the moment. */
type Unavailable = {
  noCallAvailability?: boolean;
  noVideoAvailability?: boolean;
  noCallbackAvailability?: boolean;
  noMailAvailability?: boolean;
  noChatAvailability?: boolean;
  noBookingAvailability?: boolean;
  noVideoBookingAvailability?: boolean;
};

/** The case that a referrer is building; the server answers one for a draft. */
export type NewCall = ServiceChoice &
  ReportDestination &
  CaseFiles &
  Unavailable & {
    step: WizardStep;
    /** How the services are shown. */
    mode?: 0 | 1;
    /** A call that failed is being placed again; the wizard shows nothing meanwhile. */
    tryAgain?: boolean;

    nhsNumber?: string | null;
    /** They were chosen elsewhere, and the first step was passed over. */
    beganWithPatient?: boolean;
    patient?: PdsPatient | null;
    showPatientDetailConfirmationModal?: FoundPatient | null;
    showNhsNumberConfirmationModal?: boolean;
    showPatientCreationModal?: PatientCreation | false;
    showPatientSearchModal?: boolean | null;
    showPatientConsent?: boolean;
    patientConsentViewMode?: boolean;
    acceptedPatientConsent?: boolean;

    specialities?: ServiceOffer[];
    hospitals?: HospitalGroup[];
    selectHospital?: HospitalGroup | null;
    providerName?: string;
    /** The provider is to be chosen first. */
    showSelector?: boolean;
    signpostOutcomeId?: Id | null;
    /** The answers that a referral from outside brought along. */
    thirdFormData?: Record<string, unknown>;
    referralId?: Id;
    showAssistantRecheckModal?: boolean;

    /** The report's destination is still to be asked for. */
    requiresSummaryMailbox?: boolean;

    workingHourFromMins?: number;
    workingHourToMins?: number;
    enableSignposting?: boolean;
    signposting?: string | null;
    callCapacityReached?: boolean;
    averageCallTime?: number;
    /** Chosen, but not started before the report's destination is known. */
    preOption?: ConsultationOption;
    option?: "text" | "textBooking";
    reasonOfCall?: string;
    /** Dictated recordings that go with the case. */
    transcriptions?: string[];

    /** The case as the server created it. */
    pendingCall?: CaseRecord | null;
    /** The draft's id. */
    id?: Id | null;
    /** The draft began as a questionnaire that the patient has answered, perhaps with a telephone number. */
    fromQuestion?: boolean;
    /** What begins from it is a case of its own: a call, a call-back or a booking. */
    leavesQuestion?: boolean;
    questionnairePhoneNumber?: string;
    status?: CaseStatus;
    saveByDraft?: boolean;
    /** How often it was read: fields keep what was typed in them. */
    edition?: number;
    requiresDoctorReview?: boolean;
    requiresSecretarialReview?: boolean;
    /** Of the draft's referrer. */
    practiceId?: Id;
    type?: "CALL" | "VIDEO" | "TEXT";
    availableSpecialists?: BookableSpecialist[];
    bookingDetails?: BookedSlot;
    bookingTextDetails?: { availableSpecialists: LiveChatOffer[] };
    isBookingCall?: boolean;
    department?: { name: string };
  };
