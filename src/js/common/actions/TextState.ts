import { formEncode } from "../utils/server/formEncode";
import type { HandlerContext } from "../utils/store/buildActions";
import type { WorkName } from "../utils/typing/unsavedWork";
import type { WrittenText } from "./unsavedTexts";

type Left = { text: WrittenText; context: Pick<HandlerContext, "dispatch"> };

/**
 * All that the page knows of a text that somebody writes, on case 12 for example. It is in one of three states:
 *
 *     open      Whoever shows it keeps it, and has it saved. The server may have all of it.
 *     left      It has left the screen before the server had it, and is sent until it arrives.
 *     closed    It was sent, given back or deleted, or somebody else has it: nothing more of it is saved. Its writer
 *               knows, and can copy what is on the screen.
 *
 *     open -> left            something else takes the screen (`leave`)
 *     left -> open            it has arrived (`save`), or gives way to a newer text, or to none (`claim`)
 *     open, left -> closed    what it is on has gone (`close`)
 *     closed -> open          it is about to be read again (`reopen`)
 *
 * In any of them it may be:
 *
 *     being saved        A request with it is on its way, and the next one waits for that (`save`).
 *     being submitted    It is on its way to whoever reads it, with all that a draft could save (`submit`), or its case is
 *                        being given back (`holdFor`).
 *     perhaps arrived    It was submitted, and no answer came (`unanswered`).
 */
export class TextState {
  #state: "open" | Left | "closed" = "open";
  #version = 0;
  #save: Promise<void> | undefined;
  #submission: Promise<unknown> | undefined;
  #saves = 0;

  /** What was submitted, as it was then: any of it may have arrived. */
  readonly unanswered = new Set<string>();
  /** The save that would add nothing to that: refused, it counts as made. */
  needlessSave: string | undefined;

  /** What is not on its way yet while the text is held, as a draft. */
  unsent?: WrittenText | null;

  constructor(readonly name: WorkName) {}

  get left(): Left | undefined {
    return typeof this.#state === "object" ? this.#state : undefined;
  }

  get isClosed(): boolean {
    return this.#state === "closed";
  }

  get submission(): Promise<unknown> | undefined {
    return this.#submission;
  }

  /** For a newer text: what comes back tells whether it is still the latest. */
  claim(): () => boolean {
    this.#version += 1;
    const own = this.#version;
    if (this.left) this.#state = "open";
    return () => own === this.#version;
  }

  leave(left: Left): () => boolean {
    const isLatest = this.claim();
    this.#state = left;
    return isLatest;
  }

  close(): void {
    this.claim();
    this.#state = "closed";
  }

  /** Not before the last request has ended: it may close the text, or bring what is read then. */
  async reopen(): Promise<void> {
    while (this.#save) await this.#save;
    if (this.left) return;
    this.#state = "open";
    this.needlessSave = undefined;
  }

  /** For a request that brings the text: tells at its end whether it was saved meanwhile. It may bring an older one. */
  watchSaves(): () => boolean {
    const before = this.#saves;
    return () => this.#saves !== before;
  }

  /** One request follows the other: the older text must not land last. Nothing comes back once there is a newer one. */
  async save<Answer>(
    text: WrittenText,
    send: (text: WrittenText) => Promise<Answer>,
    isLatest: () => boolean,
  ): Promise<Answer | undefined> {
    while (this.#save) await this.#save;
    if (!isLatest()) return undefined;
    const answer = send(text);
    const end = (): void => {
      this.#save = undefined;
    };
    const arrive = (): void => {
      end();
      this.#saves += 1;
      // Also when the same was still to follow.
      if (this.left && requestOf(this.left.text) === requestOf(text)) this.claim();
    };
    this.#save = answer.then(arrive, end);
    return answer;
  }

  /** It follows the save that is on its way, for the same reason, and drops one that waits for that. */
  submit<Value>(work: () => Promise<Value>, draft?: WrittenText | null): Promise<Value> {
    this.claim();
    const begin = (): Promise<Value> => {
      this.unsent = null;
      return work();
    };
    return this.#save ? this.holdFor(this.#save.then(begin), draft) : this.holdFor(work());
  }

  /** Until that has ended, the text is neither read nor written. */
  async holdFor<Value>(submission: Promise<Value>, unsent?: WrittenText | null): Promise<Value> {
    this.#submission = submission;
    this.unsent = unsent;
    try {
      return await submission;
    } finally {
      if (this.#submission === submission) this.#submission = undefined;
    }
  }
}

export const requestOf = ({ address, fields }: WrittenText): string => `${address}?${formEncode(fields)}`;

/** Each stays as long as the page: whatever was begun for an older text may still ask whether that is the latest. */
const texts = new Map<WorkName, TextState>();

export function textNamed(name: WorkName): TextState {
  const text = texts.get(name) ?? new TextState(name);
  texts.set(name, text);
  return text;
}

export const allTexts = (): TextState[] => [...texts.values()];
