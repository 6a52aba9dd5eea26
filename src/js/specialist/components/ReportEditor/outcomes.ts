import type { ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";

/** Chosen in place of an outcome: the specialist passes the case on. */
export const REDIRECT_CASE = { id: "reassign", name: "Redirect case" } satisfies ReportOutcome;

export function outcomesOf({ specialistOutcomes = [], canReassign }: OpenCase): ReportOutcome[] {
  return canReassign ? [...specialistOutcomes, REDIRECT_CASE] : specialistOutcomes;
}

/** The outcome itself means that another service goes on with the case. */
export const passesOn = (outcome: ReportOutcome | null | undefined): boolean =>
  Boolean(outcome?.redirectService?.department?.id);

/** With it the case goes on, and the report has to say where to. */
export const needsDestination = (outcome: ReportOutcome | null | undefined): boolean =>
  outcome?.id === REDIRECT_CASE.id || passesOn(outcome);

/** What the report is written on with this outcome, or without any. */
export const formWith = (
  outcome: ReportOutcome | null | undefined,
  { outputFormTemplate }: Pick<OpenCase, "outputFormTemplate">,
): ReferralForm | null | undefined => outcome?.form ?? outputFormTemplate;
