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
