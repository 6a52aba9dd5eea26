import type { Case } from "../cases/Case";
import type { Entry } from "../journal";
import type { Person } from "../people/people";
import { FollowUpCall } from "./FollowUpCall";
import { Ring, type Rung } from "./Ring";

/** People talked. `ring`: what brought them together, unless a specialist called the referrer again. */
type Talk = { begun: Entry; ended: Entry; ring?: Ring };

/**
 * How the referrer of a case and a specialist come to talk, by telephone or video. These steps move the case, and
 * answer as its own do.
 */
export class Calls {
  readonly rings: Ring[] = [];
  followUp?: FollowUpCall;
  readonly talks: Talk[] = [];

  constructor(
    private readonly consultation: Case,
    private readonly record: (event: Entry["event"], by?: Person) => Entry,
  ) {}

  /** The latest one. */
  get ring(): Ring | undefined {
    return this.rings.at(-1);
  }

  /** It came from a telephone that can't be rung. What nobody has answered says nothing of the call before. */
  get isPinCall(): boolean {
    return (this.rings.findLast(({ answered }) => answered) ?? this.ring)?.isFromTelephone === true;
  }

  /** The service rings its specialists, or one of them is to call back. */
  start(by: Person, whom: Rung, callback = false): boolean {
    const { consultation } = this;
    const isAgain = !callback && this.#canGoOn;
    const isPossible = consultation.status === "CREATED" && consultation.type !== "TEXT" && consultation.choice;
    if (!isAgain && !isPossible) return false;
    consultation.status = "CALLED";
    consultation.callback = callback;
    return this.#ring(by, whom, callback, isAgain ? "restart_call" : "start_call");
  }

  #ring(by: Person, whom: Rung, callback = false, event: Entry["event"] = "start_call"): true {
    this.rings.push(new Ring(this.record(event, by), whom, callback));
    return true;
  }

  /** The line of a booked call may have broken: whoever has talked still holds the case, and is to report on it. */
  get #canGoOn(): boolean {
    const { type, booked, awaitsReport, exchange, specialist } = this.consultation;
    const isTheirs = booked && awaitsReport && !exchange.report && this.talks.at(-1)?.ended.holder === specialist;
    return type === "CALL" && isTheirs && !this.followUp?.isUnderway;
  }

  /** To go on with a talk: its specialist keeps the case, whether they answer or not. */
  get isRingingAgain(): boolean {
    return this.consultation.isRinging && this.ring?.isAgain === true;
  }

  /** If it rings at all. */
  stopRinging(event: Entry["event"], by?: Person): true {
    const entry = this.record(event, by);
    if (this.ring) this.ring.ended ??= entry;
    return true;
  }

  /** The referrer waits no longer. */
  interrupt(by: Person): boolean {
    const { type, status, isRinging } = this.consultation;
    if (type === "TEXT" || (status !== "CREATED" && !isRinging)) return false;
    this.#giveUp("TERMINATED");
    return this.stopRinging("end_call", by);
  }

  /** Nobody answers. */
  leave(): boolean {
    if (!this.consultation.isRinging) return false;
    this.#giveUp("HUNGUP");
    return this.stopRinging("unanswered_call");
  }

  /** What is booked can be tried again as long as its time lasts. */
  #giveUp(status: "TERMINATED" | "HUNGUP"): void {
    const { consultation } = this;
    const untried = this.isRingingAgain ? "COMPLETED" : "CREATED";
    if (!consultation.booked) this.#free();
    consultation.status = consultation.booked ? untried : status;
  }

  /** Whoever had taken on to call back does so no more. */
  #free(): void {
    this.ringOn();
    this.consultation.giveTo(undefined);
  }

  /** A call-back that was taken on, but not made, waits again. */
  ringOn(): void {
    if (this.ring && this.consultation.isRinging) this.ring.ended = undefined;
  }

  /** A time was agreed with this specialist. */
  book(by: Person, specialist: Person, pin: string | undefined): boolean {
    const { consultation } = this;
    if (consultation.status !== "CREATED" || consultation.type === "TEXT" || consultation.booked) return false;
    consultation.booked = true;
    consultation.specialist = specialist;
    consultation.pin = pin;
    this.record("book_call", by);
    return true;
  }

  /** One of the two will not come. What was prepared can still be sent in writing. */
  unbook(): boolean {
    const { consultation } = this;
    if (consultation.stage !== "booked") return false;
    this.#endBooking();
    return consultation.becomeWritten();
  }

  /** Its time has passed, and nobody has made the call. What can't be dialled again goes on in writing. */
  lapse(): boolean {
    if (this.consultation.stage !== "booked") return false;
    this.#endUnanswered();
    return this.consultation.type === "CALL" || this.consultation.becomeWritten();
  }

  #endBooking(): void {
    this.consultation.booked = false;
    this.consultation.pin = undefined;
    this.#free();
  }

  /** It can be tried again: then it is for whoever has the time. */
  #endUnanswered(): true {
    this.#endBooking();
    this.consultation.status = "TERMINATED";
    return this.stopRinging("unanswered_call");
  }

  /** Of a video call. Whoever was invited may come in; with nobody there yet, others can be invited. */
  openRoom(by: Person, invited: Rung): boolean {
    const { type, status, choice } = this.consultation;
    if (type !== "VIDEO" || !choice || (status !== "CREATED" && !this.#isAlone)) return false;
    this.consultation.status = "ASSIGNED";
    return this.#ring(by, invited);
  }

  /** It can be opened again. */
  closeRoom(by: Person): boolean {
    if (this.consultation.type !== "VIDEO" || !this.#isAlone) return false;
    this.consultation.status = "CREATED";
    return this.stopRinging("end_call", by);
  }

  /** Of a booked call to which the other one did not come: it can be tried again as long as its time lasts. */
  leaveRoom(by: Person): boolean {
    if (!this.isUnderway) return false;
    this.consultation.status = "CREATED";
    return this.stopRinging("end_call", by);
  }

  /** Of a booked video call: who has come to its room, the latest one last. Nobody claims it. */
  meet(present: Person[]): boolean {
    const { booked, specialist } = this.consultation;
    const hasBoth = present.some(({ id }) => id === specialist?.id);
    if (!this.ring || this.ring.connected || !booked || !hasBoth || !this.isUnderway) return false;
    this.ring.connected = this.record("meet_in_room", present.at(-1));
    return true;
  }

  /** Until somebody hangs up. The room of a video call may be empty by then. */
  get isUnderway(): boolean {
    const { stage, status } = this.consultation;
    return stage === "live" && status === "ASSIGNED";
  }

  /** The referrer waits in the room for somebody to come. */
  get #isAlone(): boolean {
    return this.consultation.status === "ASSIGNED" && !this.consultation.specialist;
  }

  /** Nobody has taken on to call back in time, or whoever has did not do so. */
  expireCallback(): boolean {
    const { isRinging, callback } = this.consultation;
    return isRinging && callback && this.ring?.isTooLong === true && this.#endUnanswered();
  }

  /** The referrer is called back. */
  dial(by: Person): boolean {
    if (!this.ring || !this.consultation.isToBeDialled) return false;
    this.consultation.status = "ASSIGNED";
    this.ring.connected = this.record("call_back", by);
    return true;
  }

  /** A call that has reached nobody yet can be placed anew. */
  restart(by: Person, whom: Rung, callback: boolean): boolean {
    const { consultation } = this;
    const hasReachedNobody = consultation.stage === "draft" || (consultation.isRinging && !this.isRingingAgain);
    if (consultation.type === "TEXT" || !hasReachedNobody) return false;
    this.#free();
    consultation.status = "CREATED";
    consultation.callback = false;
    this.stopRinging("restart_call", by);
    return !callback || this.start(by, whom, true);
  }

  hangUp(by: Person): boolean {
    if (!this.isUnderway) return false;
    this.consultation.status = "COMPLETED";
    const ended = this.record("end_call", by);
    // To the room of a video call nobody may have come.
    this.talks.push({ begun: this.ring?.answered ?? ended, ended, ring: this.ring });
    return true;
  }

  /** The specialist wants to talk once more. */
  startFollowUp(by: Person): boolean {
    const { type, isPast } = this.consultation;
    const isPossible = type === "CALL" && isPast && this.talks.length > 0 && !this.isPinCall;
    if (!isPossible || this.followUp?.isUnderway) return false;
    this.followUp = new FollowUpCall();
    this.record("start_follow_up", by);
    return true;
  }

  moveFollowUp(step: "pickUp" | "leave" | "end"): boolean {
    const { followUp } = this;
    if (!followUp?.[step]()) return false;
    const entry = this.record(step === "end" ? "end_call" : "move_follow_up");
    if (step === "end") this.talks.push({ begun: followUp.answered ?? entry, ended: entry });
    if (step === "pickUp") followUp.answered = entry;
    return true;
  }

  /** Also when nobody has answered: until then it can be tried again. */
  cancelFollowUp(by?: Person): boolean {
    if (!this.followUp || ["CONNECTED", "COMPLETED"].includes(this.followUp.status)) return false;
    this.followUp = undefined;
    this.record("end_follow_up", by);
    return true;
  }
}
