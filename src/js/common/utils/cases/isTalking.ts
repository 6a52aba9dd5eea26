import type { CaseRecord } from "../../records/cases/CaseRecord";

/** The referrer and a specialist, for the first time or in a further call. */
export function isTalking({ status, followupCallStatus }: Pick<CaseRecord, "status" | "followupCallStatus">): boolean {
  return status === "ASSIGNED" || followupCallStatus === "CONNECTED";
}
