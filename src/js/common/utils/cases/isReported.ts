import type { CaseRecord } from "../../records/cases/CaseRecord";

/** Its last report has reached the referrer, who has asked nothing since. */
export function isReported({ status, summary, clarified }: CaseRecord): boolean {
  return status === "COMPLETED" && Boolean(summary) && !clarified;
}
