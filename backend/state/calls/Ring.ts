import type { CallOutcome } from "../../../src/js/common/records/cases/CaseRecord";
import type { Entry } from "../journal";
import type { Person } from "../people/people";

/** In minutes: at their end the referrer's page asks whether to try again. */
export const CALLBACK_WAIT = 20;

/** Some seconds more: what the page asks about must still be there, and who dials at the last moment gets through. */
const LIFETIME = CALLBACK_WAIT * 60_000 + 50_000;

/** Whom a call is to ring. */
export type Rung = {
  specialists: readonly Person[];
  /** How many milliseconds each has before the next is rung as well; with none, all are rung at once. */
  patience?: number;
  /** So many are rung one after another, and then all others at once. */
  inTurn?: number;
};

/** To reach somebody for a call. */
export type Attempt = {
  since: number;
  /** It is still going on without one. */
  outcome?: CallOutcome;
  /** Nobody where the baton phone was not answered. */
  person?: Person;
  isBatonPhone?: boolean;
};

/** What ends it when somebody takes the call. */
const TAKEN: Entry["event"][] = ["specialist_claim_case", "resume_call"];

/** The service rings its specialists, for a call or a call-back. Whoever is rung can answer until it ends. */
export class Ring {
  /** By whoever took the call, or gave it up. */
  ended?: Entry;
  /** Whoever had taken on to call back has done so, or both have come to the room of a booked video call. */
  connected?: Entry;
  /** Those who have been invited to the room of a video call. */
  readonly invited = new Set<Person>();
  /** Those who answered without taking the call, or whose answerphone did. */
  readonly missed = new Map<Person, "Rejected" | "AnswerPhone">();
  /**
   * How often the phone rang before all others that the service's specialists pass on to each other, and what came of
   * it. Services have none any more: only a demonstration's past tells of them.
   */
  readonly batonPhone: CallOutcome[] = [];
  isFromTelephone = false;
  /** How many specialists were on call when the referrer's page was last told. */
  onCall?: number;

  constructor(
    readonly begun: Entry,
    private readonly whom: Rung,
    readonly isCallback: boolean,
  ) {}

  /** Since when people could talk. */
  get answered(): Entry | undefined {
    return this.connected ?? this.#taken;
  }

  get #taken(): Entry | undefined {
    return this.ended && TAKEN.includes(this.ended.event) ? this.ended : undefined;
  }

  /** The two have talked already, and want to go on. */
  get isAgain(): boolean {
    return this.begun.event === "restart_call";
  }

  /** Those whose turn has come so far, and since when. */
  get rung(): { person: Person; since: number }[] {
    const { specialists, patience = 0, inTurn = specialists.length } = this.whom;
    const until = this.ended?.at ?? Date.now();
    return specialists
      .map((person, place) => ({ person, since: this.begun.at + Math.min(place, inTurn) * patience }))
      .filter(({ since }) => since <= until);
  }

  get attempts(): Attempt[] {
    const taker = this.#taken?.person;
    const byBatonPhone = this.batonPhone.map((outcome): Attempt => {
      return { since: this.begun.at, outcome, person: outcome === "Accepted" ? taker : undefined, isBatonPhone: true };
    });
    // Whoever took it there kept the others from being rung. A call-back waits for whoever has the time: nobody misses it.
    const isOthers = !this.isCallback && !this.batonPhone.includes("Accepted");
    return isOthers ? [...byBatonPhone, ...this.#attemptsAtOwnPhones(taker)] : byBatonPhone;
  }

  #attemptsAtOwnPhones(taker: Person | undefined): Attempt[] {
    const isRung = this.rung.some(({ person }) => person === taker);
    // A colleague can be quicker than those whose turn it is.
    const quicker = taker && !isRung ? [{ person: taker, since: this.ended?.at ?? this.begun.at }] : [];
    return [...this.rung, ...quicker].map(({ person, since }) => {
      const missed = this.missed.get(person) ?? (this.ended && "Unanswered");
      return { since, outcome: person === taker ? "Accepted" : missed, person };
    });
  }

  /** Their turn is still to come. */
  isToCome(person: Person): boolean {
    return this.whom.specialists.includes(person) && !this.rung.some((each) => each.person === person);
  }

  /** Whoever takes on a call-back has as much time for it as there was to do so. */
  get waitsSince(): number {
    return (this.ended ?? this.begun).at;
  }

  get isTooLong(): boolean {
    return Date.now() >= this.waitsSince + LIFETIME;
  }
}
