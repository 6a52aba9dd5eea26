import type { Entry } from "../journal";
import type { Person } from "../people/people";
import type { Session } from "../people/sessions";
import type { Case } from "./Case";

/** A draft that the practice's secretaries complete: one of them claims it, and sends it or hands it back. */
export class SecretarialReview {
  isWanted = false;
  /** Who has claimed it; of a case that was sent, who has sent it. */
  secretary?: Person;
  /** It waits for the secretaries, and none is there. */
  isUnseen = false;
  /**
   * Once it was saved: who knows its latest text, and in which browser. Any other text is older, and would overwrite that:
   * the same person's, too, on another device.
   */
  #readers?: Set<string>;

  constructor(
    private readonly consultation: Case,
    private readonly record: (event: Entry["event"], by?: Person) => Entry,
  ) {}

  /** Or for the clinician alone, as long as no secretary is at work on it. `holder`: who has claimed it and is still there. */
  want(by: Person, holder: Person | undefined, isWanted: boolean): boolean {
    const isOthers = holder !== undefined && holder.id !== by.id;
    if (this.consultation.stage !== "draft" || isOthers) return false;
    if (isWanted && !this.isWanted) this.record("send_case_to_secretary", by);
    this.isWanted = isWanted;
    this.secretary = isWanted ? holder : undefined;
    return true;
  }

  /** `isForThem`: they find it in the list. Nobody takes it from the one who has it, nor does a clinician who comes back. */
  claim(by: Person, holder: Person | undefined, isForThem: boolean): boolean {
    if (this.consultation.stage !== "draft") return false;
    if (holder) return holder.id === by.id;
    if (!isForThem) return false;
    this.isWanted = true;
    this.secretary = by;
    this.#readers = new Set();
    this.record("claim_draft", by);
    return true;
  }

  /** For the next secretary. */
  handBack(by: Person): boolean {
    if (this.consultation.stage !== "draft" || this.secretary?.id !== by.id) return false;
    this.secretary = undefined;
    this.record("return_draft", by);
    return true;
  }

  /** Whoever else sends the case has taken it back with that. Tells whether its secretary did. */
  end(by: Person): boolean {
    if (this.secretary?.id === by.id) return true;
    this.secretary = undefined;
    this.isWanted = false;
    return false;
  }

  /** There is no draft any more. */
  drop(): void {
    this.isWanted = false;
    this.secretary = undefined;
    this.#readers = undefined;
  }

  noteReader({ reader }: Session): void {
    this.#readers?.add(reader);
  }

  /** Nothing was saved that they have not read there. */
  isKnownTo({ reader }: Session): boolean {
    return !this.#readers || this.#readers.has(reader);
  }

  /**
   * Whoever writes has to have read what was there; others have to read it again then, unless that was only saved once
   * more.
   */
  noteWriter(session: Session, isChanged: boolean): boolean {
    if (!this.isKnownTo(session)) return false;
    if (isChanged || !this.#readers) this.#readers = new Set([session.reader]);
    return true;
  }
}
