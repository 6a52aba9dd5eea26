import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { UrgentBadge } from "./UrgentBadge";

/** On a case that went to an urgent pathway or triage hub. */
export function UrgentMark({
  pathwayUrgent,
  triageHubUrgent,
}: Pick<CaseRecord, "pathwayUrgent" | "triageHubUrgent">): ReactElement | null {
  if (!triageHubUrgent && !pathwayUrgent) return null;
  return (
    <UrgentBadge>
      <i className="fa fa-exclamation-triangle" aria-hidden="true" /> urgent
    </UrgentBadge>
  );
}

export type OpenCase = Pick<CaseRecord, "pathwayUrgent" | "triageHubUrgent" | "summary" | "clarified" | "isAddendum">;

/** On a page about the case: it is there for as long as the case waits for an answer. */
export function OpenCaseUrgentMark({ call }: { call: OpenCase }): ReactElement | null {
  const { summary, clarified, isAddendum, pathwayUrgent, triageHubUrgent } = call;
  const awaitsAnswer = !summary || (clarified && !isAddendum);
  return awaitsAnswer ? <UrgentMark pathwayUrgent={pathwayUrgent} triageHubUrgent={triageHubUrgent} /> : null;
}
