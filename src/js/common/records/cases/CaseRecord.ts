import type { PatientFileRecord, PatientFolderRecord } from "../files/PatientFolderRecord";
import type { FieldValue, ReferralForm } from "../forms/ReferralForm";
import type { PatientRecord } from "../patients/PatientRecord";
import type { PdsPatient } from "../patients/PdsPatient";
import type { MapLocation } from "../people/MapLocation";
import type { Id } from "../people/UserRecord";
import type { ErsServiceLink } from "../services/ServiceRecord";
import type { ServiceTarget } from "../services/ServiceTarget";
import type { OutcomeDefinition } from "./OutcomeDefinition";
import type { SummaryDecision } from "./ReportDestination";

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
  fullname?: string;
  introduction?: string;
  qualification?: string;
  professionalId?: string;
  professionalIdType?: string;
  /** Rich text. */
  profile?: string;
  email?: string;
  company?: string;
  address?: string;
  location?: MapLocation | null;
  stars?: number;
  favouriteCount?: number;
  hasAvatar?: boolean;
  hasLogo?: boolean;
  /** Counts the changes of the picture. */
  version?: number;
  consultationCallCount?: number;
  consultationTextCount?: number;
  cpdCount?: number;
  isDoctor?: boolean;
  practices?: { id: Id; name?: string }[];
  practice?: { name?: string; odsCode?: string; address?: string; directDialNumber?: string; picture?: unknown };
};

/** Without a record it tells the person's details itself. Its type is "Verified", "Anonymised" or "Uncoded". */
export type CasePatient = PdsPatient & {
  fullName?: string;
  formattedNhsNumber?: string;
  patientRecord?: PatientRecord;
};

/** Where a report has passed its case on to. */
type Redirection = {
  redirectedDepartment?: { id?: Id; name: string };
  redirectedSpecialist?: { fullName: string };
};

/** An outcome that a specialist can record for the case, with the report that it asks for. */
export type ReportOutcome = Partial<Omit<OutcomeDefinition, "form" | "ersServiceLink" | "redirectService">> & {
  form?: ReferralForm | null;
  /** The outcome itself means that the case is referred to this service of the e-Referral Service ... */
  ersServiceLink?: { serviceId?: Id; serviceLabel?: string } | null;
  /** ... or that it goes on to this one of ours. */
  redirectService?: { department?: ServiceTarget | null } | null;
};

/** What a specialist wrote. */
export type CaseReport = Redirection & {
  readByRequester?: boolean;
  responder?: CasePerson;
  outcome?: ReportOutcome | null;
  /** "Expected": the referrer can still add to the case what the outcome asks for. */
  outcomeStatus?: string;
  /** What the outcome asked for, such as the day of an appointment. */
  outcomeDate?: string | null;
  fieldValues?: FieldValue[];
  /** The form that it was written on. */
  template?: ReferralForm | null;
};

type Chosen = { id: Id; name?: string };

/** Where a report that is being written will pass the case on to. */
type DraftRedirection = {
  draftRedirectedDepartment?: Chosen | null;
  draftRedirectedPathway?: Chosen | null;
  draftRedirectedTriageHub?: Chosen | null;
};

/** The specialist's first report while it is being written. */
export type DraftSummary = CaseReport &
  DraftRedirection & {
    references?: Chosen[];
    /** One of them has to be chosen. */
    outcomes?: ReportOutcome[];
  };

/** The specialist's answer to a further question; without a `user` it is a draft that nobody has worked on. */
export type CaseAnswer = Redirection &
  DraftRedirection & {
    user?: CasePerson;
    answer?: string;
    outcome?: ReportOutcome | null;
    outcomeDate?: string | null;
    /** Set when it only adds to the report before. */
    addendumDate?: string;
    fieldValues?: FieldValue[];
    template?: ReferralForm | null;
    dateCreated?: string;
  };

/** A question of the referrer after the first, with the specialist's answers. */
export type FurtherQuestion = {
  id?: Id;
  user?: CasePerson;
  question?: string;
  files?: PatientFileRecord[];
  dateCreated?: string;
  /** Nobody asked: the specialist adds to the report. */
  addendumDate?: string;
  answer?: CaseAnswer[];
};

/** The service as its reports name it. */
export type ReportingService = {
  id?: Id;
  name?: string;
  hospital?: string;
  hasLogo?: boolean;
  /** Counts the changes of the logo. */
  hospitalVersion?: number;
  phoneNumber?: string;
  contactEmail?: string;
};

/** Which service a report came from, and where its case went. */
export type CaseResponse = {
  responder?: CasePerson;
  outcome?: ReportOutcome;
  department?: ReportingService;
  files?: PatientFileRecord[];
  pathway?: { name: string };
  triageHub?: { name: string };
};

/** An address outside the system that a case was sent to. */
export type ExternalEmailEntry = {
  email: string;
  /** "TO" is the service itself; "ADDITIONAL" ones are tracked, others are copies. */
  type: "TO" | "ADDITIONAL" | "CC";
  status?: "Delivered" | "Undelivered" | "Pending";
  success?: boolean;
  dateSent?: string;
};

export type PatientQuestionnaire = {
  id: Id;
  isExpired?: boolean;
  status?: "Invited" | "Interacted" | "Completed";
  phoneNumber?: string;
  formTemplate?: ReferralForm;
  dateInvited?: string;
  dateCompleted?: string;
  questionnaireResponses?: { fieldValues: FieldValue[]; files?: PatientFileRecord[] }[];
};

/**
 * A call to the referrer after the first one. DIALING: the specialist's own telephone is about to ring;
 * DIALING_CALLER: the referrer's; TERMINATED: the referrer did not answer; CANCELLED: the specialist did not.
 */
export type FollowupCallStatus = "DIALING" | "DIALING_CALLER" | "CONNECTED" | "COMPLETED" | "TERMINATED" | "CANCELLED";

/** The service of the e-Referral Service that a case can be referred to. */
export type CaseErsLink = Pick<
  ErsServiceLink,
  "id" | "enabled" | "serviceId" | "serviceLabel" | "specialityCode" | "clinicTypeCode"
>;

export type CallOutcome = "Accepted" | "Unanswered" | "Rejected" | "Redialed" | "AnswerPhone";

/** Somebody who was rung for a call. Times are milliseconds since 1970. */
export type CallRecord = {
  dateCreated: number;
  lastModified: number;
  /** The phone that the service's specialists pass on to each other. */
  batonPhoneCall?: boolean;
  outcome: CallOutcome;
  user?: Pick<CasePerson, "id" | "name" | "introduction">;
};

/** The server's case, whole or as a row of a list. */
export type CaseRecord = {
  id: Id;
  type: CaseType;
  /** "PatientQuestionnaire": sent to the patient, not to a service; "Email": to a service outside the system. */
  subType?: string;
  status: CaseStatus;
  callback?: boolean;
  videocall?: boolean;
  followupCallStatus?: FollowupCallStatus | null;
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
  hospitalId?: Id;
  hospital?: string;
  hospitals?: { hospitalName: string }[];
  hasLogo?: boolean;
  hospitalVersion?: number;
  departmentPhoneNumber?: string;
  departmentContactEmail?: string;

  patient?: CasePatient;
  nhsNumber?: string;
  patientFolderId?: Id;
  patientName?: string;
  practice?: string;
  practiceId?: Id;
  practiceVersion?: number;
  ccgName?: string;
  /** The requesting system's own id of an anonymised case. */
  requesterCaseId?: Id;
  doctor?: CasePerson;
  doctorName?: string;
  doctorAssistant?: CasePerson;
  secretary?: CasePerson;
  requiresSecretarialReview?: boolean;
  caller?: { id: Id };
  /** Set once a specialist holds the case; null while a video call still waits for one. */
  specialistId?: Id | null;
  specialist?: CasePerson;

  /** Null until the specialist's report exists. */
  summary?: CaseReport | null;
  draftSummary?: DraftSummary | null;
  /** The files that will go with the report. */
  draftSpecialistFolder?: PatientFolderRecord;
  /** The reader may not see what the case says of the patient. */
  masked?: boolean;
  /** What was said or seen is kept; of a call one file for each part. */
  hasRecording?: boolean;
  /** This reader may not play it. */
  hasMaskedRecording?: boolean;
  recordingFileNames?: string[];
  /** How each part is called. */
  recordingFileTimes?: string[];
  summaryQueued?: boolean;
  summarySubmittedTimestamp?: number;
  readByRequester?: boolean;
  dateSummarySubmitted?: string;
  /** A further question on the report waits for its answer. */
  clarified?: boolean;
  /** What it waits for is an addendum, by the specialist's own wish. */
  isAddendum?: boolean;
  /** The referrer may ask one. */
  replyable?: boolean;
  /** The referrer's answers on the referral form, and what was asked later. */
  request?: { fieldValues?: FieldValue[] | null; question?: FurtherQuestion[] | null };
  /** One for each report, the first report's first. */
  responses?: CaseResponse[];
  questionnaire?: PatientQuestionnaire;
  rating?: number;
  outcomes?: OutcomeDefinition[];
  specialistOutcomes?: ReportOutcome[];
  /** The specialist may pass it on instead. */
  canReassign?: boolean;
  /** Only an urgent pathway may take it over. */
  pathwayUrgent?: boolean;
  triageHubUrgent?: boolean;
  requesterComment?: string;
  requesterFiles?: PatientFileRecord[];

  /** Where the report goes besides the referrer: first the main address, then further ones. */
  summaryDecision?: SummaryDecision | null;
  summaryMailbox?: string | null;
  optionalSummaryDecisions?: { decision?: { name: SummaryDecision }; email?: string }[];
  selectedSendToPractice?: { id?: Id; name?: string; address?: string };
  sendReportToPatientViaSms?: boolean;
  patientPhoneNumber?: string;
  ccEmailAddresses?: string[];
  /** The case belongs to a referral of the e-Referral Service, which has this number there. */
  ersStatus?: string;
  ersReferralUbrn?: string;
  ersServiceLink?: CaseErsLink | null;
  isExternalHospital?: boolean;
  externalHospitalEmails?: ExternalEmailEntry[];
  emisInitiatedCase?: boolean;
  emisReportApproved?: boolean;
  emisSyncStatus?: string;
  systemOneInitiatedCase?: boolean;
  systemOneReportApproved?: boolean;
  systemOneSyncStatus?: string;

  inputFormTemplate?: ReferralForm;
  prescreenForm?: ReferralForm;
  prescreenFormTemplate?: ReferralForm;
  prescreenFieldValues?: FieldValue[];
  /** Why the referrer has chosen the pathway. */
  pathwaySelectionReason?: string | null;
  /** The report's form when the case was started, and as the service has it now. */
  outputFormTemplate?: ReferralForm | null;
  currentOutputForm?: ReferralForm | null;
  chatFormTemplate?: ReferralForm | null;
  supportsCall?: boolean;
  supportsCallback?: boolean;
  numberOfSpecialists?: number;
  twilioToken?: string;
  twilioApplicationSid?: string;
  inboundPhoneNumber?: string;
  pin?: string;
  /** The appointment that the referrer made for it. */
  booking?: { id: Id } | null;
  /** The video room of a booked call, once there is one. */
  videocallId?: Id;
  /** It opens the room for this reader. */
  twilioVideoToken?: string;
  /** From when specialists may be invited to it again, in milliseconds since 1970. */
  nextInviteTime?: number;
  /** Files were attached to a booking. */
  hasUpload?: boolean;
  callbackPhoneNumber?: string;
  /** When it began to ring, in milliseconds since 1970. */
  calledDateTime?: number;
  /** "DD/MM/YYYY HH:mm a". */
  callEndedDate?: string;
  /** It was dialled from a telephone, where the referrer can't be called back. */
  pinCall?: boolean;
  callRecords?: CallRecord[] | null;

  folder?: PatientFolderRecord;
  /** What was attached to it is described by its referral form alone. */
  description?: string | null;
  patientRegisteredPracticeLocation?: MapLocation | null;
  /** Earlier cases of the patient that this one shares. */
  sharedCaseIds?: Id[];
  previousConsultations?: PreviousConsultations;

  /** For the system's administrators: it was thrown away or cancelled, or else deleted by one of them. */
  deleted?: boolean;
  archived?: boolean;
  /** Who waits for them to delete it, by e-mail address, and why. */
  deleteRequester?: string | null;
  deleteReason?: string | null;

  /** When the specialist was last reminded of it, in milliseconds since 1970. */
  remindDate?: number | null;
  /** Dates of lists: milliseconds since 1970, or text "DD/MM/YYYY h:mm a". */
  dateCreated?: number | string;
  lastUpdated?: number | string;
  dateLastResponded?: number | string;
  meaningfulUpdateDate?: number | string;
  meaningfulUpdateType?: string;
};

/** A case as a row of a list. */
export type CaseListEntry = Omit<CaseRecord, "previousConsultations"> & {
  /** The row is selected: shared with the case being built. */
  shared?: boolean;

  /** In the lists of specialists: the service, where `department` is empty. */
  departmentName?: string;
  /** How long it has waited for its report: "none", "notice", "warning" or "expired", in capitals or not. */
  reminder?: string;
  /** When it reached the shared inbox, and when it came back there. */
  postedDate?: number;
  clarificationRequestDate?: number;
  /** Milliseconds since 1970, as all dates here. */
  respondBeforeDate?: number;
  dateSpecialistAssigned?: number;
  summaryQueuedDate?: number;
  lastResponder?: CasePerson | null;
  /** False while the last question has no answer. */
  ifAnswerLastQueston?: boolean;
  /** Of a deleted case its number; its `id` only tells it apart from others in the list. */
  caseId?: Id | null;
};

/** One page of a patient's earlier cases. */
export type PreviousConsultations = { cases: CaseListEntry[]; offset: number; max: number; count: number };
