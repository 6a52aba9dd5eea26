import type { List, MapOf } from "immutable";
import type { CaseRecord, ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ReassignmentRule, ServiceTarget } from "../../../common/records/services/ServiceTarget";
import { mapOf, type Persistent } from "../../../common/utils/store/persistent";

export type ReferenceOption = { id: Id; name: string };

/** The server's case, and what only this page knows of it. */
export type OpenCase = CaseRecord & {
  /** Where the report passes the case on to. */
  reassignment?: Reassignment | null;
  /** The case is with a service that sees the cases of others first. */
  isIntermediateCase?: boolean;
  /** The specialist can see its files without an access code. */
  folderShared?: boolean;
  /** Files that are looked at on the phone stay new there. */
  openAttachmentsOnDesktop?: boolean;

  /** The report can be written. */
  responding?: boolean;
  previewing?: boolean;
  /** A file of its folder is open. */
  showLightbox?: boolean;
  /** The service has changed the report's form since the case began. */
  formChanged?: boolean;
  outputForm?: ReferralForm | null;
  /** The notice that its form has changed was dismissed. */
  closeFormChange?: boolean;
  /** How far its referral on the e-Referral Service has come. */
  ersReferral?: { status: "found" | "creating" | "uploading" | "completing" | "completed" } | null;
  /** The documents that can go with the report, as far as they were asked for. */
  referencesOption?: ReferenceOption[];
  /** Counts how often the draft's answers were replaced: then its fields have to start afresh. */
  draftEdition?: number;
  /** The same for an answer to a further question, which its editor holds. */
  answerEdition?: number;
  /** The report has edits that the server doesn't have yet. */
  hasUnsavedEdits?: boolean;
  /** Counts all edits: a save has those that came before it. */
  edits?: number;
  /** Given back, or its report is sent: there is no draft to save any more. */
  released?: boolean;
  submitted?: boolean;
};

/** A case as the server sends it; null when nothing is under way. */
export type CaseAnswer = {
  call?: CaseRecord | null;
  alreadyRequestedCode?: boolean;
  /** Its draft was edited on this page after the server had read it. */
  isDraftOutdated?: boolean;
  /** Its answer may have been written on elsewhere, and has nothing here that is still to be saved. */
  isAnswerNewer?: boolean;
};

/** One of the patient's earlier cases. */
export type RelatedCompletedCase = {
  id: Id;
  dateLastRespondedTimestamp?: number;
  lastResponse?: {
    service?: string;
    pathway?: string;
    triageHub?: string;
    specialist?: string;
    title?: string;
    hospital?: string;
    outcome?: string;
  };
};

export type RelatedCompletedCases = {
  completedCases: RelatedCompletedCase[];
  completedCasesCount: number;
  specialistServices: { serviceId: Id; serviceName: string }[];
};

/** A question about a case that its dialog answers through the callback. */
type Choosing = { case: Persistent<CaseRecord> | null; callback?: (choice?: Reassignment) => unknown };

export type SpecialistLiveCallState = {
  /** The case that is shown is the one that the server reports as current. */
  livecall: boolean;
  /** It was opened for its report instead. */
  openedCall?: boolean;
  call: Persistent<OpenCase> | null;
  /** It was opened because its call has just ended. */
  justCompleted: boolean;
  /** How many cases waited when the phone began to lead through them one by one. */
  cardMode?: number;
  /** The access code that the live view was opened with. */
  code?: string | null;
  alreadyRequestedCode?: boolean;
  /** A claimed call-back that waits to be dialled. */
  callback: Persistent<CaseRecord> | null;
  /** Another call goes on, and comes before it. */
  callbackAside?: boolean;
  /** The case whose report has just been sent. */
  recentlySubmitted: Id | null;
  /** The case of a booking whose request is shown. */
  selectedRequest?: Persistent<CaseRecord> | null;
  relCompletedCases?: Persistent<RelatedCompletedCases> | null;
  reassigningCase?: MapOf<Choosing & { skipTip?: boolean; rules?: List<Persistent<ReassignmentRule>> }>;
  reassigningOutcome?: MapOf<Choosing & { skipTip?: boolean; redirectOutcome?: Persistent<ReportOutcome> | null }>;
  addAddendumCase?: MapOf<{ case: Persistent<CaseRecord> | null; rules: List<Persistent<ServiceTarget>> | null }>;
};

export type SpecialistLiveCallSlice = MapOf<SpecialistLiveCallState>;

export const INITIAL_SPECIALIST_LIVECALL_STATE = mapOf<SpecialistLiveCallState>({
  livecall: false,
  call: null,
  justCompleted: false,
  callback: null,
  recentlySubmitted: null,
});
