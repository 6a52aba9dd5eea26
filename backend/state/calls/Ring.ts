import type { Entry } from "../journal";
import type { Person } from "../people/people";

/**
 * A call-back is given up after twenty minutes and some seconds: at their end the referrer's page asks whether to try
 * again, and what it asks about must still be there.
 */
const LIFETIME = 20 * 60_000 + 5000;

/** The service rings all its specialists at once, for a call or a call-back. */
export class Ring {
  /** By whoever took the call, or gave it up. */
  ended?: Entry;

  constructor(
    readonly begun: Entry,
    readonly specialists: readonly Person[],
  ) {}

  get isTooLong(): boolean {
    return Date.now() >= this.begun.at + LIFETIME;
  }
}
