import type { Id } from "../people/UserRecord";
import type { CaseListEntry } from "./CaseRecord";
import type { ServiceMember } from "./IntermediateCases";
import type { OfferedPathway } from "./PracticeInbox";

/** Why a case could not be sent to the e-Referral Service. */
export type ErsSubmissionError = {
  dateCreated: number;
  /** Who released it. */
  username: string;
  error: string;
  status: number | string;
  retryable: boolean;
};

/** A case that becomes a referral there, whole: its report is read before it is sent. */
export type ErsOutboxEntry = CaseListEntry & {
  latestOutcome?: { name: string } | null;
  ersSubmissionErrors?: ErsSubmissionError[];
  /** What was done instead. */
  ersOutcome?: string | null;
};

/** Waiting to be sent, refused, sent, and dealt with by hand. */
export type ErsListName = "unsubmitted" | "failed" | "submitted" | "resolve";

/** With what the last three can be narrowed to. */
export type ErsListPage = {
  items: ErsOutboxEntry[];
  count: number;
  offset: number;
  max: number;
  /** With the outbox: how many could not be sent. */
  failedCount?: number;
  clinicians?: ServiceMember[];
  pathways?: OfferedPathway[];
  outcomes?: { id: Id; name: string }[];
};

/** A selection that is null means all. Days are "DD/MM/YYYY", as far as they are typed. */
export type ErsListFilter = {
  offset: number;
  max: number;
  /** When the referrer sent the case. */
  from: string | null;
  to: string | null;
  /** When it was sent on, or dealt with. */
  submitFrom: string | null;
  submitTo: string | null;
  types: string[];
  clinicians: Id[] | null;
  pathways: Id[] | null;
  outcomes: Id[] | null;
  searchKey?: string;
};
