import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ErsServiceLink } from "../../../src/js/common/records/services/ServiceRecord";
import { canCreateErsReferral } from "../../../src/js/common/utils/cases/canCreateErsReferral";
import { ersLinkOf } from "../../../src/js/common/utils/cases/ersLinkOf";
import type { Entry } from "../journal";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import type { Situation } from "./caseSteps";
import type { DraftReport } from "./Exchange";
import { outcomeToday } from "./offeredOutcomes";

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

const linkToday = (state: State, choice: Choice, outcome: OutcomeDefinition): ErsServiceLink | undefined =>
  ersLinkOf(state.services.today(choice).service, outcomeToday(state, choice, outcome));

/** It may wait for weeks. Where its outcome refers nobody any more, whoever releases it has to see what was meant. */
export const linkOf = (state: State, { closed, choice, outcome, link }: ErsReferral): ErsServiceLink =>
  (closed ? undefined : linkToday(state, choice, outcome)) ?? link;

/** None, unless the report is the first to refer the patient there. */
export function referralBy(
  { state, person: specialist, consultation: { choice } }: Situation,
  { content: { outcome }, redirection }: DraftReport,
): ErsReferral | undefined {
  if (!choice || !outcome) return undefined;
  const link = linkToday(state, choice, outcome);
  const isReferral = canCreateErsReferral({ ersServiceLink: link }, { outcome, reassignment: redirection });
  return link && isReferral ? { status: "Queued", outcome, specialist, choice, link, failures: [] } : undefined;
}
