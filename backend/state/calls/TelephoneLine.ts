import type { Case } from "../cases/Case";
import { announce } from "../cases/caseNews";
import type { State } from "../State";
import { userTopic } from "../topics";
import type { Ring } from "./Ring";
import { keyPin } from "./telephoneCalls";

/** A browser's call. It reaches a voice that asks for the case's PIN, or a practice, where nobody picks up. */
export class TelephoneLine {
  #keyed = "";
  /** What the PIN has set off. */
  #call?: { consultation: Case; ring: Ring | undefined };
  #stopListening = () => {};

  constructor(
    private readonly state: State,
    private readonly caseId: Case["id"] | undefined,
    private readonly end: () => void,
  ) {}

  press(digit: string): void {
    this.#keyed += digit;
    const consultation = this.caseId && keyPin(this.state, this.#keyed, this.caseId);
    if (!consultation) return;
    this.#call = { consultation, ring: consultation.calls.ring };
    this.#stopListening = this.state.topics.subscribe(userTopic(consultation.requester.id), () => this.#endIfOver());
    // Where nobody is on call it is over at once.
    this.#endIfOver();
  }

  #endIfOver(): void {
    if (this.#isThrough) return;
    this.#stopListening();
    this.end();
  }

  /** Since then the case may have been placed anew, by another line or as a call-back. */
  get #isThrough(): boolean {
    const { consultation, ring } = this.#call ?? {};
    return consultation?.stage === "live" && consultation.calls.ring === ring;
  }

  /** Ends the call, too, whether somebody has answered or not. */
  hangUp(): void {
    this.#stopListening();
    if (!this.#call || !this.#isThrough) return;
    const { consultation } = this.#call;
    const { requester } = consultation;
    // A booked call has its specialist before they have answered.
    if (consultation.isRinging) consultation.calls.interrupt(requester);
    else consultation.calls.hangUp(requester);
    announce(this.state, consultation, { by: requester, wasSent: true });
  }
}
