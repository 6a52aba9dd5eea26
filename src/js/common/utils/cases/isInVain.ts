import type { FollowupCallStatus } from "../../records/cases/CaseRecord";

/**
 * Nobody took the further call. It doesn't go on, though the server reports its case as the current one until it is made
 * again or cancelled.
 */
export function isInVain(status: FollowupCallStatus | null | undefined): boolean {
  return status === "TERMINATED" || status === "CANCELLED";
}
