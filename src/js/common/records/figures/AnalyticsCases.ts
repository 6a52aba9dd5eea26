import type { CallOutcome, CaseListEntry, CasePerson } from "../cases/CaseRecord";
import type { Id } from "../people/UserRecord";

/** An attempt to reach somebody for a call. */
export type CallTrailEntry = {
  outcome: CallOutcome;
  /** The phone that the service's specialists pass on to each other; it is nobody's as long as it is not answered. */
  batonPhoneCall?: boolean;
  user?: CasePerson | null;
  firstOnCall?: boolean;
  dateCreatedFormatted: string;
};

export type DeliveryType =
  "PatientPractice" | "ReferrerPractice" | "ReferrerDestination" | "ServiceOutcome" | "Specialist" | "Email";

/** To whom a report went. */
type SendRecord = {
  id: Id;
  /** Milliseconds since 1970, as `calledDateTime`. */
  dateCreated: number;
  /** Empty when nobody sent it by hand. */
  from?: string | null;
  to: string;
  type: DeliveryType;
};

/** A whole case, with what its row in the table of cases tells beside it. Dates and times are texts to show. */
export type AnalyticsCaseRow = Omit<CaseListEntry, "caller"> & {
  callInitiatedDate?: string;
  callInitiatedTime?: string;
  dateCreatedDate?: string;
  dateCreatedTime?: string;
  callEndedTime?: string;
  /** The practice's own number of the patient. */
  patientId?: Id;
  /** At the time of the call. */
  age?: number;
  callerPracticeName?: string;
  parentPracticeCcgName?: string;
  parentServiceCcgName?: string;
  callerFullName?: string;
  caller?: CasePerson;
  reasonOfCall?: string | null;
  complaintFreeText?: string | null;
  service?: string;
  specialistFullName?: string | null;
  /** Seconds until somebody answered; of a written case until its report. */
  waitingTime?: number | null;
  /** Seconds that people talked. */
  durationTime?: number | null;
  sendRecords?: SendRecord[];
  specialistOutcome?: string | null;
  registeredPracticeOdsCode?: string | null;
  ERS_UBRN?: string | null;
  ERS_release_date?: string | null;
  callTrail?: CallTrailEntry[];
};

export type AnalyticsCasePage = {
  items: AnalyticsCaseRow[];
  count: number;
  offset: number;
  max: number;
  /** Of the chosen type of case, in each state. */
  assignedCount: number;
  unassignedCount: number;
  cancelledCount: number;
};
