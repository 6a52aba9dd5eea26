import type { Id } from "../people/UserRecord";

/** An outcome that a specialist may record when closing a case. A flag that is absent reads as false. */
export type OutcomeDefinition = {
  /** An outcome that is not saved yet has "newOutcome" in its id. */
  id: Id;
  name: string;
  /** The code of the NHS England EROC outcome. */
  erocCategory?: string;
  /** From when it counts in statistics, as "DD/MM/YYYY". */
  effectiveDate?: string;
  /** The report to fill in for it; the service's own when absent. */
  form?: { id: Id; name: string };
  /** The id of the form as it was chosen; "0" for the service's own. */
  formId?: string;
  /** A new picture as a data address, or the id of the stored one. */
  icon?: string | null;
  /** Addresses that receive the report, separated by ",". */
  mailbox?: string;
  isErs?: boolean;
  /** "ifDefault" is the service's default link. */
  ersServiceLink?: { id: Id | null };
  /** The referrer may reply to the case. */
  thisReplyable?: boolean;
  /** Left out of the outcome dashboard. */
  hidden?: boolean;
  /** The referrer may add a comment and files. */
  commentable?: boolean;
  /** No field of the report has to be filled in. */
  fieldOptional?: boolean;
  /** The specialist is asked for a date, under this label or a general one. */
  promptForDate?: boolean;
  dateLabel?: string | null;
  /** The service that such a case is passed on to. */
  redirectService?: { id: Id; department: { id: Id; name: string; hospitalName?: string } };
  /** The same as it was chosen for an outcome that is not saved yet. */
  intermediateOutcome?: { serviceId: Id | null; id?: Id; outcomeId: Id } | null;
};
