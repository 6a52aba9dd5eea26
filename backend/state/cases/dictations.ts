import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { Topics } from "../topics";

type Dictation = { chunks: number; end?: NodeJS.Timeout };

const SENTENCES = [
  "The patient has had chest pain on exertion since May.",
  "The pain goes within five minutes of rest.",
  "Please advise whether a stress test is needed.",
];
/** What is understood: the beginning of a sentence, some more of it, and the whole. */
const TEXTS = SENTENCES.flatMap((sentence) => {
  const words = sentence.toLowerCase().split(" ");
  return [
    { transcript: words.slice(0, 3).join(" "), partial: true },
    { transcript: words.slice(0, 6).join(" "), partial: true },
    { transcript: sentence, partial: false },
  ];
});
const CHUNKS_PER_TEXT = 2;
/** After so many milliseconds without sound a dictation is over. */
const SILENCE = 1000;

/** Stands in for speech recognition: whatever is said, it understands the same sentences. */
export class Dictations {
  readonly #running = new Map<Id, Dictation>();

  constructor(private readonly topics: Topics) {}

  hear(userId: Id): void {
    const dictation = this.#running.get(userId) ?? { chunks: 0 };
    this.#running.set(userId, dictation);
    dictation.chunks += 1;
    if (dictation.chunks % CHUNKS_PER_TEXT === 0) this.#say(userId, dictation.chunks / CHUNKS_PER_TEXT - 1);
    clearTimeout(dictation.end);
    dictation.end = setTimeout(() => this.#finish(userId, dictation), SILENCE).unref();
  }

  /** A sentence that has been begun is understood to its end. */
  #finish(userId: Id, { chunks }: Dictation): void {
    this.#running.delete(userId);
    const said = Math.floor(chunks / CHUNKS_PER_TEXT);
    if (said % 3 !== 0) this.#say(userId, said - (said % 3) + 2);
  }

  #say(userId: Id, index: number): void {
    const text = TEXTS[index % TEXTS.length];
    this.topics.push(userId, { type: "transcribe", ...text, start: index === 0 });
  }
}
