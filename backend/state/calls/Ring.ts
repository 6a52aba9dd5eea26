import type { Entry } from "../journal";
import type { Person } from "../people/people";

/**
 * A call-back is given up after twenty minutes and some seconds: at their end the referrer's page asks whether to try
 * again, and what it asks about must still be there.
 */
const LIFETIME = 20 * 60_000 + 5000;

/** Whom a call is to ring, and how many milliseconds each has before the next is rung as well; with none, all at once. */
export type Rung = { specialists: readonly Person[]; patience?: number };

/** The service rings its specialists, for a call or a call-back. Whoever is rung can answer until it ends. */
export class Ring {
  /** By whoever took the call, or gave it up. */
  ended?: Entry;
  /** Those who have been invited to the room of a video call. */
  readonly invited = new Set<Person>();

  constructor(
    readonly begun: Entry,
    private readonly whom: Rung,
  ) {}

  /** Those whose turn has come so far, and since when. */
  get rung(): { person: Person; since: number }[] {
    const { specialists, patience = 0 } = this.whom;
    const until = this.ended?.at ?? Date.now();
    return specialists
      .map((person, place) => ({ person, since: this.begun.at + place * patience }))
      .filter(({ since }) => since <= until);
  }

  /** Their turn is still to come. */
  isToCome(person: Person): boolean {
    return this.whom.specialists.includes(person) && !this.rung.some((each) => each.person === person);
  }

  get isTooLong(): boolean {
    return Date.now() >= this.begun.at + LIFETIME;
  }
}
