import type { OutcomeDefinition } from "./OutcomeDefinition";
import type { PatientFolderRecord } from "./PatientFolderRecord";
import type { PdsPatient } from "./PdsPatient";
import type { ReferralForm } from "./ReferralForm";
import type { Id } from "./UserRecord";

export type CaseType = "CALL" | "VIDEO" | "TEXT" | "HISTORICAL";

/**
 * CREATED: never dialled. CALLED: the service rings its specialists, or a call-back waits. ASSIGNED: a specialist
 * has answered. COMPLETED: ended after an answer. TERMINATED: ended before one; a written case is a draft then.
 * HUNGUP: nobody answered.
 */
export type CaseStatus = "CREATED" | "CALLED" | "ASSIGNED" | "COMPLETED" | "TERMINATED" | "HUNGUP";

/** A clinician on a case. */
export type CasePerson = {
  id: Id;
  name?: string;
  introduction?: string;
  qualification?: string;
  professionalId?: string;
  professionalIdType?: string;
  /** Rich text. */
  profile?: string;
  email?: string;
  company?: string;
  address?: string;
  stars?: number;
  favouriteCount?: number;
  hasAvatar?: boolean;
  hasLogo?: boolean;
  /** Counts the changes of the picture. */
  version?: number;
  consultationCallCount?: number;
  consultationTextCount?: number;
  cpdCount?: number;
  practice?: { name?: string };
};

export type CasePatient = {
  id?: Id;
  /** "Verified", "Anonymised", "Uncoded". */
  type?: string;
  nhsNumber?: string;
  formattedNhsNumber?: string;
  patientRecord?: PdsPatient & { fullName?: string };
};

export type CaseReport = {
  readByRequester?: boolean;
  outcome?: { id: Id; name: string };
  [field: string]: unknown;
};

/** A question of the referrer after the first, with the specialist's answers. */
export type FurtherQuestion = { answer?: { outcome?: { name?: string } }[]; [field: string]: unknown };

export type PatientQuestionnaire = {
  id: Id;
  isExpired?: boolean;
  status?: "Invited" | "Interacted" | "Completed";
};

/** The server's case, whole or as a row of a list. */
export type CaseRecord = {
  id: Id;
  type: CaseType;
  /** "PatientQuestionnaire": sent to the patient, not to a service. */
  subType?: string;
  status: CaseStatus;
  callback?: boolean;
  videocall?: boolean;
  followupCallStatus?: "CONNECTED" | "COMPLETED";
  callbackAnswered?: boolean;
  draft?: boolean;
  training?: boolean;

  departmentId?: Id;
  department?: string;
  departmentCcg?: string;
  pathwayId?: Id;
  pathway?: string;
  triageHubId?: Id;
  triageHub?: string;
  hospital?: string;
  hospitals?: { hospitalName: string }[];
  hasLogo?: boolean;

  patient?: CasePatient;
  nhsNumber?: string;
  patientFolderId?: Id;
  patientName?: string;
  practice?: string;
  practiceId?: Id;
  /** The requesting system's own id of an anonymised case. */
  requesterCaseId?: Id;
  doctor?: CasePerson;
  doctorAssistant?: CasePerson;
  secretary?: CasePerson;
  requiresSecretarialReview?: boolean;
  caller?: { id: Id };
  /** Set once a specialist holds the case. */
  specialistId?: Id;
  specialist?: CasePerson;

  /** Present once the specialist's report exists. */
  summary?: CaseReport;
  summaryQueued?: boolean;
  summarySubmittedTimestamp?: number;
  readByRequester?: boolean;
  /** Further questions have been asked on the report. */
  clarified?: boolean;
  request?: { question?: FurtherQuestion[]; [field: string]: unknown };
  questionnaire?: PatientQuestionnaire;
  rating?: number;
  outcomes?: OutcomeDefinition[];
  specialistOutcomes?: OutcomeDefinition[];
  requesterComment?: string;
  requesterFiles?: unknown[];

  isExternalHospital?: boolean;
  externalHospitalEmails?: unknown[];
  emisInitiatedCase?: boolean;
  emisReportApproved?: boolean;
  emisSyncStatus?: string;
  systemOneInitiatedCase?: boolean;
  systemOneReportApproved?: boolean;
  systemOneSyncStatus?: string;

  inputFormTemplate?: ReferralForm;
  prescreenForm?: ReferralForm;
  supportsCall?: boolean;
  supportsCallback?: boolean;
  numberOfSpecialists?: number;
  twilioToken?: string;
  twilioApplicationSid?: string;
  inboundPhoneNumber?: string;
  pin?: string;
  callbackPhoneNumber?: string;
  /** Milliseconds since 1970. */
  calledDateTime?: number;

  folder?: PatientFolderRecord;
  /** Earlier cases of the patient that this one shares. */
  sharedCaseIds?: Id[];
  previousConsultations?: PreviousConsultations;

  /** Dates of lists: milliseconds since 1970, or text "DD/MM/YYYY h:mm a". */
  dateCreated?: number | string;
  lastUpdated?: number | string;
  dateLastResponded?: number | string;
  meaningfulUpdateDate?: number | string;
  meaningfulUpdateType?: string;
};

/** A case as a row of a list. */
export type CaseListEntry = CaseRecord & {
  /** The row is selected: shared with the case being built. */
  shared?: boolean;
};

/** One page of a patient's earlier cases. */
export type PreviousConsultations = { cases: CaseListEntry[]; offset: number; max: number; count: number };
