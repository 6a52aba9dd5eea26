import type { Person } from "../people/people";
import type { Choice } from "./choice";

type Visit = { id: number; choice: Choice; isFollowed: boolean };

/** Which advice on where else to turn each referrer has read last, until a case comes of it. */
export class SignpostingVisits {
  #lastId = 0;
  readonly #latest = new Map<Person, Visit>();

  note(person: Person, choice: Choice): number {
    this.#latest.set(person, { id: ++this.#lastId, choice, isFollowed: false });
    return this.#lastId;
  }

  /** The page names the visit with the next choice, unless its reader has begun anew since. */
  follow(person: Person, id: string): number | undefined {
    const visit = this.#latest.get(person);
    if (!visit) return undefined;
    visit.isFollowed = String(visit.id) === id;
    return visit.isFollowed ? visit.id : undefined;
  }

  /** For the case that is begun now: whose advice has led to it. */
  take(person: Person): Choice | undefined {
    const visit = this.#latest.get(person);
    if (!visit?.isFollowed) return undefined;
    this.#latest.delete(person);
    return visit.choice;
  }
}
