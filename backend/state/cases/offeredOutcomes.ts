import type { ReportOutcome } from "../../../src/js/common/records/cases/CaseRecord";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { State } from "../State";
import { type Choice, caseSettingsOf } from "../services/choice";
import { ersLinkOf } from "../services/ersLinks";
import { formForOutcome } from "../services/outcomes";
import { inList } from "../services/ownLists";
import { takesOver } from "../services/specialists";
import type { Case } from "./Case";
import type { DraftReport } from "./Exchange";
import { describeTarget } from "./redirecting";

/** What a report may end with: a case can wait long, and has to go where the service sends its cases today. */
export const offeredOutcomes = ({ services }: State, choice: Choice): OutcomeDefinition[] =>
  caseSettingsOf(services.today(choice)).specialistOutcomes ?? [];

/** One that was deleted leads to nobody any more. */
export function outcomeToday(state: State, choice: Choice, outcome: OutcomeDefinition): OutcomeDefinition {
  const [offered] = inList(offeredOutcomes(state, choice), outcome.id);
  return offered ?? { ...outcome, isErs: false, redirectService: undefined };
}

/** An outcome asks what it asked when the case was sent; one that is newer brings its own form. */
export function formWithOutcome(
  { services }: State,
  choice: Choice,
  outcome: OutcomeDefinition | undefined,
): ReferralForm | undefined {
  const [asked] = inList(choice.service.specialistOutcomes, outcome?.id);
  return asked ? formForOutcome(choice.service, asked) : formForOutcome(services.today(choice).service, outcome);
}

/**
 * As its writer goes on with it. What was written with an outcome that was deleted stays readable, until another one is
 * chosen; what was sent is as it was meant.
 */
export function draftToday(state: State, { choice, exchange: { draft } }: Case): DraftReport | undefined {
  if (!draft || !choice || draft.queued) return draft;
  const { content, isRedirect, redirection } = draft;
  const outcome = content.outcome && outcomeToday(state, choice, content.outcome);
  const isStillMeant = isRedirect || outcome?.redirectService?.department.id === redirection?.choice.service.id;
  return { ...draft, content: { ...content, outcome }, redirection: isStillMeant ? redirection : undefined };
}

/** With some the case would go on to nobody. */
export function canBeChosen(state: State, { redirectService }: OutcomeDefinition): boolean {
  const target = redirectService && state.services.withId(redirectService.department.id);
  return !redirectService || (target !== undefined && takesOver(state, target));
}

/** An outcome with all that choosing it entails: its form, and where it leads. */
export function describeOffered(state: State, choice: Choice, outcome: OutcomeDefinition): ReportOutcome {
  const { form: _, mailbox: __, ersServiceLink: ___, redirectService, ...described } = outcome;
  const link = ersLinkOf(state.services.today(choice).service, outcome);
  const target = redirectService && state.services.withId(redirectService.department.id);
  return {
    ...described,
    form: formWithOutcome(state, choice, outcome),
    ersServiceLink: link?.enabled ? { serviceId: link.serviceId, serviceLabel: link.serviceLabel } : undefined,
    redirectService: target && { department: describeTarget(state, target) },
  };
}
