import type { Case } from "./Case";

/** What may go wrong there: the answer is a refusal, or it gets lost once the referral is made. */
export type ErsTrouble = "sessionExpired" | "rejected" | "answerLost";

export type ErsReply =
  { status: 200; ubrn: string; isLost: boolean } | { status: 401 | 422; error: string; retryable: boolean };

const REFUSALS = {
  sessionExpired: { status: 401, error: "The session has expired.", retryable: true },
  rejected: { status: 422, error: "The clinic has no appointments on offer at the moment.", retryable: true },
  noNhsNumber: { status: 422, error: "The patient has no verified NHS number.", retryable: false },
} as const satisfies Record<string, ErsReply>;

/** Stands in for the e-Referral Service: it takes every patient with an NHS number, once nothing is in the way. */
export class EReferrals {
  readonly #troubles = new Map<Case, ErsTrouble[]>();
  #lastNumber = 0;

  /** For the next attempts with a case, one after the other. */
  expect(consultation: Case, ...troubles: ErsTrouble[]): void {
    this.#troubles.set(consultation, troubles);
  }

  refer(consultation: Case): ErsReply {
    const trouble = this.#troubles.get(consultation)?.shift();
    if (trouble === "sessionExpired" || trouble === "rejected") return REFUSALS[trouble];
    if (consultation.patient.details.type !== "Verified") return REFUSALS.noNhsNumber;
    this.#lastNumber += 1;
    const ubrn = `0007 0012 ${String(this.#lastNumber).padStart(4, "0")}`;
    return { status: 200, ubrn, isLost: trouble === "answerLost" };
  }
}
