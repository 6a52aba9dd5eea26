import type { OutcomeDefinition } from "../../../src/js/common/records/OutcomeDefinition";
import type { FieldValue, ReferralForm } from "../../../src/js/common/records/ReferralForm";
import type { StoredFile } from "../files/folders";
import type { Entry } from "../journal";
import type { Person } from "../people/people";
import type { Choice } from "../services/choice";

/** Where a report passes its case on to: into the shared inbox there, or to one of its specialists. */
export type Redirection = { choice: Choice; specialist?: Person };

/** What a specialist writes. */
export type ReportContent = {
  /** Absent when the case is only passed on. */
  outcome?: OutcomeDefinition;
  /** What the outcome asks for, as the specialist typed it. */
  outcomeDate?: string;
  /** What it is written on. */
  form?: ReferralForm;
  fieldValues: FieldValue[];
  /** The specialist's own; of the case's folder. */
  files: StoredFile[];
};

/** A report of which the referrer knows nothing yet. */
export type DraftReport = {
  content: ReportContent;
  /** The specialist passes the case on instead of choosing an outcome. */
  isRedirect?: boolean;
  redirection?: Redirection;
  /** Who else gets it, by e-mail. */
  copiesTo: string[];
  /** The specialist has sent it, and can still take it back. */
  queued?: Entry;
};

export type Report = ReportContent & {
  /** Where the case was then. */
  choice: Choice;
  redirection?: Redirection;
  /** A service outside the system answers by e-mail: then it names nobody. */
  entry: Entry;
};

/** What the next report is about: a question of the referrer, or what a specialist did with the case. */
export type Question = {
  kind: "question" | "redirect" | "addendum";
  text: string;
  files: StoredFile[];
  entry: Entry;
  answer?: Report;
};
