import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";

export type CaseView = "waiting" | "cancelled" | "unanswered" | "consultation" | "ended";

/** What the referrer sees of the case now. A follow-up call has the last word on whether all is over. */
export function caseView({
  type,
  status,
  followupCallStatus,
}: Pick<CaseRecord, "type" | "status" | "followupCallStatus">): CaseView {
  if (status === "CALLED") return "waiting";
  if (status === "TERMINATED") return "cancelled";
  if (status === "HUNGUP" && type !== "VIDEO") return "unanswered";
  return (followupCallStatus || status) === "COMPLETED" ? "ended" : "consultation";
}
