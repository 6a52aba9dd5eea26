import type { Session } from "../people/sessions";
import { isSpecialistOf } from "./caseAccess";
import { tellOfAbandonedReferral } from "./caseMails";
import { announceAtService } from "./caseNews";
import type { Situation } from "./caseSteps";
import type { ErsReply } from "./EReferrals";
import { linkOf } from "./ErsReferral";
import { deliver } from "./reporting";

const SIGN_IN: ErsReply = { status: 401, error: "A smart card has to be read first.", retryable: true };
const NOTHING_TO_SEND: ErsReply = { status: 422, error: "The case does not wait for a referral.", retryable: false };

/** Once the referral is made, the report goes out. Whoever asks again, as the answer may be lost, makes no second one. */
export function submitToErs({ state, person, consultation }: Situation, session: Session): ErsReply {
  const { ersReferral: referral } = consultation.exchange;
  if (!referral) return NOTHING_TO_SEND;
  if (referral.ubrn) return { status: 200, ubrn: referral.ubrn, isLost: false };
  const reply = session.ersRole ? state.eReferrals.refer(consultation) : SIGN_IN;
  if (reply.status === 401) {
    session.ersRole = null;
  } else if (reply.status === 200) {
    referral.link = linkOf(state, referral);
    referral.status = "Submitted";
    referral.ubrn = reply.ubrn;
    referral.closed = state.journal.record({ event: "ers_submitted", person, consultation });
    deliver(state, consultation);
  } else {
    const { status, error, retryable } = reply;
    const entry = state.journal.record({ event: "ers_submission_failed", person, consultation });
    referral.status = "Failed";
    referral.failures.push({ entry, status, error, retryable });
    announceAtService(state, consultation, referral.specialist);
  }
  return reply;
}

/** A referral that could not be sent was made in another way. */
export function resolveFailure({ state, person, consultation }: Situation, resolution: string): boolean {
  const { exchange } = consultation;
  if (exchange.ersReferral?.status !== "Failed" || !resolution) return false;
  const closed = state.journal.record({ event: "ers_solved_failed_case", person, consultation });
  exchange.resolvedReferral = { ...exchange.ersReferral, closed, resolution };
  exchange.ersReferral = undefined;
  return deliver(state, consultation);
}

/** The specialist has to say something else: as it stands, the report would promise the referrer a referral. */
export function abandonSubmission({ state, person, consultation }: Situation): boolean {
  const { exchange } = consultation;
  const { ersReferral, draft, awaitsRelease } = exchange;
  if (!ersReferral || !draft || !awaitsRelease) return false;
  exchange.ersReferral = undefined;
  exchange.draft = { ...draft, queued: undefined };
  state.journal.record({ event: "ers_abandon_submission", person, consultation });
  const { specialist } = ersReferral;
  announceAtService(state, consultation, specialist);
  // Whoever has left doesn't go on with it: it comes back into the shared inbox.
  if (isSpecialistOf(state, specialist, consultation)) tellOfAbandonedReferral(state, consultation, specialist);
  return true;
}
