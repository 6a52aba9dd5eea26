import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ErsServiceLink } from "../../../src/js/common/records/services/ServiceRecord";
import { canCreateErsReferral } from "../../../src/js/common/utils/cases/canCreateErsReferral";
import type { Entry } from "../journal";
import type { Person } from "../people/people";
import type { Choice } from "../services/choice";
import { ersLinkOf } from "../services/ersLinks";
import type { Situation } from "./caseSteps";
import type { DraftReport } from "./Exchange";

/** What a report makes in the e-Referral Service. Until somebody has released it there, its referrer hears nothing. */
export type ErsReferral = {
  status: "Queued" | "Submitted" | "Failed";
  /** Its number there. */
  ubrn?: string;
  /** What was said, by whom, and where the case was then. */
  outcome: OutcomeDefinition;
  specialist: Person;
  choice: Choice;
  /** Where the patient is referred to. */
  link: ErsServiceLink;
  failures: { entry: Entry; status: number; error: string; retryable: boolean }[];
  /** When it was sent, or dealt with by hand. */
  closed?: Entry;
  /** What was done instead. */
  resolution?: string;
};

/** None, unless the report is the first to refer the patient there. */
export function referralBy(
  { state, person: specialist, consultation: { choice } }: Situation,
  { content: { outcome }, redirection }: DraftReport,
): ErsReferral | undefined {
  if (!choice || !outcome) return undefined;
  const link = ersLinkOf(state.services.today(choice).service, outcome);
  const isReferral = canCreateErsReferral({ ersServiceLink: link }, { outcome, reassignment: redirection });
  return link && isReferral ? { status: "Queued", outcome, specialist, choice, link, failures: [] } : undefined;
}
