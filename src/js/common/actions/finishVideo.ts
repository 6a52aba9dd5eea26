import type { CaseStatus } from "../records/cases/CaseRecord";
import type { Id } from "../records/people/UserRecord";
import { http, isLost } from "../utils/server/http";
import { pastFailure } from "./pastFailure";
import { fetchCase } from "./whereabouts";

/** Tells how the case goes on: a booked call in which nobody has met can be started again. */
export function finishVideo(id: Id): Promise<{ status?: CaseStatus }> {
  const send = () => http.post<{ status?: CaseStatus }>("/consultation/finishVideocall", { id });
  return pastFailure(send, async (error) => {
    const call = isLost(error) ? await fetchCase(id) : undefined;
    return call && call.status !== "ASSIGNED" ? { status: call.status } : undefined;
  });
}
