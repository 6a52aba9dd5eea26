import type { CaseListEntry, CasePerson } from "./CaseRecord";
import type { Id } from "./UserRecord";

/** The lists in which a practice finds its cases: the answered ones, those that wait, and those that were deleted. */
export type PracticeInboxList = "inbox" | "awaiting" | "deleted";

/** What a list is asked for. A selection that is missing means all, an empty one none. */
export type PracticeInboxFilter = {
  offset: number;
  max: number;
  /** "DD/MM/YYYY", as far as it is typed. */
  from: string;
  to: string;
  /** "TEXT" and "DEVEDUDE" are the same type. */
  types: string[];
  searchKey?: string;
  clinicians?: Id[];
  services?: Id[];
  pathways?: Id[];
  outcomes?: Id[];
  syncedStatus?: ("Synced" | "NotSynced")[];
};

/** A whole case, because its report is drawn from the row. */
export type PracticeInboxEntry = CaseListEntry & {
  /** The referrer's job title. */
  doctorDesc?: string | null;
  latestOutcome?: { name: string } | null;
};

/** What is left of a case that was deleted. */
export type DeletedPracticeCaseEntry = Pick<
  CaseListEntry,
  "patient" | "doctor" | "doctorAssistant" | "doctorName" | "specialist" | "type" | "pathway" | "triageHub"
> & {
  caseId: Id;
  doctorDesc?: string | null;
  /** When it was sent, and when it was answered. */
  dateCreatedOfCase: number;
  dateCreated?: number | null;
  outcome?: { name: string } | null;
};

type Pathway = { pathwayId: Id; pathwayName: string; departmentId: Id; departmentName: string };
type Labelled = { id: Id; label: string };

/** Only what was asked for; the choices that narrow a list down come when it is searched anew. */
export type PracticeConsultationsAnswer = {
  inboxCount?: number;
  inboxItems?: PracticeInboxEntry[];
  inboxPathways?: Pathway[];
  inboxOutcomes?: { id: Id; name: string }[];

  awaitingCount?: number;
  awaitingItems?: PracticeInboxEntry[];
  awaitingPathways?: Pathway[];

  deletedCount?: number;
  deletedItems?: DeletedPracticeCaseEntry[];
  deletedFilterServices?: Labelled[];
  deletedFilterPathways?: Labelled[];
  deletedFilterOutcomes?: Labelled[];

  /** A case that was deleted just now. */
  deletedCaseId?: Id | null;
};

type ReferringClinician = CasePerson & { firstName?: string; surname?: string };
type OfferedService = { id: Id; departmentName: string };

/** Whose cases there are, and of which services. Those who have left are among them. */
export type PracticeConsultationFilterAnswer = {
  inboxClinicians: ReferringClinician[];
  awaitingClinicians: ReferringClinician[];
  inboxServices: OfferedService[];
  awaitingServices: OfferedService[];
};
