import type { ReportOutcome } from "../../../src/js/common/records/cases/CaseRecord";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { ersLinkOf, lacksReferral } from "../../../src/js/common/utils/cases/ersLinkOf";
import type { State } from "../State";
import { type Choice, caseSettingsOf } from "../services/choice";
import { formForOutcome } from "../services/outcomes";
import { inList } from "../services/ownLists";
import { takesOver } from "../services/specialists";
import type { Case } from "./Case";
import type { DraftReport } from "./Exchange";
import { describeTarget } from "./redirecting";

/** All that the service has: a case can wait long, and has to go where the service sends its cases today. */
export const offeredOutcomes = ({ services }: State, choice: Choice): OutcomeDefinition[] =>
  caseSettingsOf(services.today(choice)).specialistOutcomes ?? [];

/** What a report may end with. With any other outcome its patient would be sent on to nobody. */
export function choosableOutcomes(state: State, consultation: Case): OutcomeDefinition[] {
  const { choice } = consultation;
  if (!choice) return [];
  return offeredOutcomes(state, choice).filter((outcome) => {
    const { redirectService } = outcome;
    const target = redirectService && state.services.withId(redirectService.department.id);
    const isTakenOver = !redirectService || (target !== undefined && takesOver(state, target));
    return isTakenOver && !isReferralLost(state, consultation, outcome);
  });
}

/** What is added to a case that was referred says so again, and needs no second referral. */
const isReferralLost = ({ services }: State, { choice, exchange }: Case, outcome: OutcomeDefinition): boolean =>
  !exchange.ersReferral && choice !== undefined && lacksReferral(services.today(choice).service, outcome);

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
 * As its writer goes on with it. What was written with an outcome that is no longer offered stays readable, until
 * another one is chosen; what was sent is as it was meant.
 */
export function draftToday(state: State, consultation: Case): DraftReport | undefined {
  const { choice, exchange } = consultation;
  const { draft } = exchange;
  if (!draft || !choice || draft.queued) return draft;
  const { content, isRedirect, redirection } = draft;
  const outcome =
    content.outcome && withoutLostReferral(state, consultation, outcomeToday(state, choice, content.outcome));
  const isStillMeant = isRedirect || outcome?.redirectService?.department.id === redirection?.choice.service.id;
  return { ...draft, content: { ...content, outcome }, redirection: isStillMeant ? redirection : undefined };
}

/** Where no other outcome can be chosen, the report goes on without any. */
function withoutLostReferral(
  state: State,
  consultation: Case,
  outcome: OutcomeDefinition,
): OutcomeDefinition | undefined {
  if (!isReferralLost(state, consultation, outcome)) return outcome;
  return choosableOutcomes(state, consultation).length > 0 ? { ...outcome, isErs: false } : undefined;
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
