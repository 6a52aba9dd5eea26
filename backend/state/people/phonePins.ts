import type { Outbox } from "../outbox";
import { Refusal } from "../Refusal";
import { OneTimeCode, randomToken } from "../secrets";

const PAUSE = 60_000;

export const withoutBlanks = (number: string) => number.replace(/\s/g, "");

/** Proves that a telephone number is at hand, by a PIN sent to it. */
export class PhonePins {
  readonly #sent = new Map<string, { number: string; pin: OneTimeCode }>();
  readonly #lastTimes = new Map<string, number>();

  constructor(private readonly outbox: Outbox) {}

  /** Returns the challenge that goes back together with the PIN. */
  send(typedNumber: string): string {
    const number = withoutBlanks(typedNumber);
    if (!/^0\d{10}$/.test(number)) throw new Refusal(400, "This is not a telephone number.");
    if (Date.now() - (this.#lastTimes.get(number) ?? 0) < PAUSE) {
      throw new Refusal(409, "A PIN was sent to this number less than a minute ago.");
    }
    this.#lastTimes.set(number, Date.now());

    const challenge = randomToken();
    const pin = new OneTimeCode();
    this.#sent.set(challenge, { number, pin });
    const by = number.startsWith("07") ? "text" : "call";
    this.outbox.send({ by, to: number, text: `Your Vornalix PIN is ${pin.digits}.`, code: pin.digits });
    return challenge;
  }

  /** The number that the PIN proves, or nothing. */
  provenNumber(challenge: string, digits: string): string | undefined {
    const sent = this.#sent.get(challenge);
    return sent?.pin.accepts(withoutBlanks(digits)) ? sent.number : undefined;
  }
}
