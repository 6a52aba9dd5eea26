import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { FieldValue } from "../../../src/js/common/records/forms/ReferralForm";
import type { StoredFile } from "../files/folders";
import type { Entry } from "../journal";
import type { Case } from "./Case";

/** An answer's typed values, in the referrer's words. */
type ReviewedValue = Pick<FieldValue, "textValue" | "numericValue" | "booleanValue" | "dateValue">;

/** What the referrer notes for learning: the specialist's own report stays as it is. */
export type CaseReview = {
  category: string;
  /** In the order of the report's answers. */
  fieldValues: ReviewedValue[];
  /** To the further questions, in their order. */
  answers: string[];
};

/** What the referrer says of a case once it is past. These steps answer as the case's own do. */
export class Feedback {
  rating?: number;
  /** The report or the talk that got the rating: others may have dealt with the case before, or since. */
  ratedAnswer?: Entry;
  /** What came of it. */
  outcome?: OutcomeDefinition;
  /** What the referrer adds to the specialist's outcome. */
  comment = "";
  commentFiles: StoredFile[] = [];
  /** What the referrer learnt from it. */
  reflection?: string;
  readonly #reflections: string[] = [];
  /** With it the case is one of the referrer's records of continuing professional development, as it is with a reflection. */
  review?: CaseReview;

  constructor(private readonly consultation: Case) {}

  /** A report that passes the case on is still to be read, but the answer to rate is the next one. */
  get #isAnswered(): boolean {
    const { stageForReferrer, exchange } = this.consultation;
    return stageForReferrer === "completed" && exchange.openQuestion?.kind !== "redirect";
  }

  /** The referrer has read what a specialist wrote, or has talked with one. */
  get #isUnrated(): boolean {
    const { isPast, calls, specialist } = this.consultation;
    const isHelped = this.#isAnswered || (isPast && calls.talks.length > 0);
    return isHelped && specialist !== undefined && this.rating === undefined;
  }

  /** The referrer has not said what came of it. */
  get lacksOutcome(): boolean {
    return this.#isAnswered && this.#isUnrated && !this.outcome;
  }

  rate(stars: number): boolean {
    if (!this.#isUnrated || ![1, 2, 3, 4, 5].includes(stars)) return false;
    const { exchange, calls } = this.consultation;
    this.ratedAnswer = this.#isAnswered ? exchange.reports.at(-1)?.entry : calls.talks.at(-1)?.ended;
    this.rating = stars;
    return true;
  }

  /** After a further call there is more to say. What comes twice, perhaps with more to it, is one whose answer was lost. */
  reflect(said: string): boolean {
    const earlier = this.#reflections.at(-1);
    if (earlier !== undefined && said.includes(earlier)) this.#reflections.pop();
    this.#reflections.push(said);
    return this.note({ reflection: this.#reflections.join("\n\n") });
  }

  note(said: Partial<Pick<Feedback, "outcome" | "comment" | "reflection" | "review">>): boolean {
    if (!this.consultation.isPast) return false;
    Object.assign(this, said);
    return true;
  }
}
