import type { ReportOutcome } from "../../../src/js/common/records/cases/CaseRecord";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import { ersLinkOf } from "../services/ersLinks";
import { formForOutcome } from "../services/outcomes";
import { describeTarget } from "./redirecting";

/** An outcome with all that choosing it entails: its form, and where it leads. */
export function describeOffered(state: State, { service }: Choice, outcome: OutcomeDefinition): ReportOutcome {
  const { form: _, mailbox: __, ersServiceLink: ___, redirectService, ...described } = outcome;
  const link = ersLinkOf(state.services.withId(service.id) ?? service, outcome);
  const target = redirectService && state.services.withId(redirectService.department.id);
  return {
    ...described,
    form: formForOutcome(service, outcome),
    ersServiceLink: link?.enabled ? { serviceId: link.serviceId, serviceLabel: link.serviceLabel } : undefined,
    redirectService: target && { department: describeTarget(state, target) },
  };
}
