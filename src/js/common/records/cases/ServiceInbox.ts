import type { Id } from "../people/UserRecord";
import type { CaseListEntry } from "./CaseRecord";

/** The lists in which a service's manager finds its cases. */
export type InboxListType = "shared" | "worklist" | "ers" | "completed";

/** A case as a row of them. */
export type ServiceInboxEntry = Pick<
  CaseListEntry,
  | "id"
  | "type"
  | "subType"
  | "ersStatus"
  | "ersReferralUbrn"
  | "patient"
  | "doctor"
  | "specialist"
  | "departmentId"
  | "postedDate"
  | "pathway"
  | "triageHub"
  | "pathwayUrgent"
  | "triageHubUrgent"
  | "summary"
  | "request"
  | "clarified"
  | "responses"
  | "lastResponder"
> & {
  /** As it is shown. */
  lastUpdated?: string;
  completedDate?: number | null;
  latestOutcome?: { name: string } | null;
};

/** What a list is asked for; a selection that is null means all. */
export type InboxListFilter = {
  listType: InboxListType;
  offset: number;
  max: number;
  sortBy: "dateCreated" | "dateUpdated" | "latestCase" | "urgent";
  /** "DD/MM/YYYY", as far as it is typed. */
  from: string | null;
  to: string | null;
  types: string[];
  selectedPathwayIds: Id[] | null;
  /** Hours since the case was sent. */
  submissionStart: number | null;
  submissionEnd: number | null;
  searchKey?: string;
  selectedSpecialistIds?: Id[] | null;
  ersStatuses?: string[];
};

/** A page of a list, and the pathways that it can be narrowed to. */
export type InboxListAnswer = {
  cases: ServiceInboxEntry[];
  count: number;
  pathways: { id: Id; name: string }[];
};

export type InboxCounts = { sharedCount: number; worklistCount: number; ersCount: number };
