/*
 * Words the outcome of a call for display. Baton phone calls have a whole sentence for each
 * outcome; for a specialist a table holds the rest of the sentence, except for accepted calls,
 * whose wording depends on the case.
 */
import type { CallOutcome, CallRecord, CaseRecord } from "../records/CaseRecord";
import { isSameId } from "../reducers/caseRows";

const BATON_PHONE: Record<CallOutcome, string> = {
  Accepted: "The baton phone call was answered successfully.",
  Unanswered:
    "The baton phone call was not answered. The call was connected to the phone but no one picked up or the call was diverted to answerphone.",
  Rejected: "The baton phone was answered but the call was not not accepted.",
  Redialed: "The call was retried.",
  AnswerPhone: "The baton phone call was not answered. The call was connected to the answer phone.",
};

const SPECIALIST: Record<Exclude<CallOutcome, "Accepted">, string> = {
  Unanswered:
    "did not answer. The call was connected to the phone for but the user either did not pick up or the call was diverted to answerphone.",
  Rejected: "answered but did not accept the call.",
  Redialed: "retried the call.",
  AnswerPhone: "did not answer. The call was connected to the answer phone.",
};

/** What came of ringing somebody for the case; of a specialist it goes on from the name. */
export function callRecordDescriptionLabel(
  { callback, caller }: Pick<CaseRecord, "callback" | "caller">,
  { batonPhoneCall, outcome, user }: Pick<CallRecord, "batonPhoneCall" | "outcome" | "user">,
): string {
  // Comes first, so that an accepted baton phone call gets its own sentence whether or not the
  // case has a callback.
  if (batonPhoneCall) return BATON_PHONE[outcome];
  // This check also narrows the type to the outcomes that the table has.
  if (outcome !== "Accepted") return SPECIALIST[outcome];
  if (!callback) return "answered and accepted the call.";
  // With caller 7, a record of user 7 says "answered the call back." and one of user 9 "dialed the
  // call back."
  return isSameId(user?.id, caller?.id) ? "answered the call back." : "dialed the call back.";
}
