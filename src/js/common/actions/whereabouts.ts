import type { CaseRecord } from "../records/cases/CaseRecord";
import type { Id } from "../records/people/UserRecord";
import { isReported } from "../utils/cases/isReported";
import { http } from "../utils/server/http";
import { path } from "../utils/server/path";
import { hasGone } from "./unsavedTexts";

/** Both have left a booked video call without having met. */
export const UNMET_CALL =
  "The booked video call has not taken place. As long as its time lasts, you can start it again from your bookings.";

/** As it is by now; nothing when it is no more, or no longer to be read by whoever asks. */
export async function fetchCase(id: Id, address = path`/consultation/case/${id}`): Promise<CaseRecord | undefined> {
  try {
    return (await http.get<{ call: CaseRecord }>(address, undefined, { tellsRefusal: true })).call;
  } catch (error) {
    if (hasGone(error)) return undefined;
    throw error;
  }
}

/** Of a draft. What a patient has answered is left of it, at no service. */
export async function isDeleted(id: Id): Promise<boolean> {
  const call = await fetchCase(id);
  return !call || (!call.draft && !call.departmentId);
}

/** For whoever comes too late: who has a case now, or what has become of it. */
export function whereabouts(id: Id, call: CaseRecord | undefined): string {
  if (!call) return `Case ${id} is no longer open to you: it was taken back, or deleted.`;
  const holder = call.specialist?.name;
  if (call.draft) return `Case ${id} is in the drafts of its practice.`;
  if (isReported(call)) return `Case ${id} has been answered${holder ? ` by ${holder}` : ""}.`;
  if (holder) return `Case ${id} is with ${holder} now.`;
  return call.department
    ? `Case ${id} is in the shared inbox of ${call.department} now.`
    : `Case ${id} has gone to its patient.`;
}
