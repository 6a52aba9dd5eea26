import type { Id } from "../people/UserRecord";
import type { CaseListEntry, CasePerson } from "./CaseRecord";

/** The lists in which a practice finds its cases: the answered ones, those that wait, and those that were deleted. */
export type PracticeInboxList = "inbox" | "awaiting" | "deleted";

/** What a list is asked for. What is null or missing restricts nothing; of an empty selection there are no cases. */
export type PracticeInboxFilter = {
  offset: number;
  max: number;
  /** "DD/MM/YYYY", as far as it is typed. */
  from: string | null;
  to: string | null;
  /** "TEXT" and "DEVEDUDE" are the same type. */
  types: string[];
  searchKey?: string | null;
  clinicians?: Id[] | null;
  services?: Id[] | null;
  pathways?: Id[] | null;
  outcomes?: Id[] | null;
  syncedStatus?: ("Synced" | "NotSynced")[] | null;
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

/** What a list can be narrowed to. */
export type OfferedPathway = { pathwayId: Id; pathwayName: string; departmentId: Id; departmentName: string };
export type Labelled = { id: Id; label: string };

/** Only what was asked for; the choices that narrow a list down come when it is searched anew. */
export type PracticeConsultationsAnswer = {
  inboxCount?: number;
  inboxItems?: PracticeInboxEntry[];
  inboxPathways?: OfferedPathway[];
  inboxOutcomes?: { id: Id; name: string }[];

  awaitingCount?: number;
  awaitingItems?: PracticeInboxEntry[];
  awaitingPathways?: OfferedPathway[];

  deletedCount?: number;
  deletedItems?: DeletedPracticeCaseEntry[];
  deletedFilterServices?: Labelled[];
  deletedFilterPathways?: Labelled[];
  deletedFilterOutcomes?: Labelled[];

  /** A case that was deleted just now. */
  deletedCaseId?: Id | null;
};

export type ReferringClinician = CasePerson & { firstName?: string; surname?: string };
export type OfferedService = { id: Id; departmentName: string };

/** Whose cases there are, and of which services. Those who have left are among them. */
export type PracticeConsultationFilterAnswer = {
  inboxClinicians: ReferringClinician[];
  awaitingClinicians: ReferringClinician[];
  inboxServices: OfferedService[];
  awaitingServices: OfferedService[];
};
