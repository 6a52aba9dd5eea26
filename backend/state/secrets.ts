import { randomBytes, randomInt, scryptSync, timingSafeEqual } from "node:crypto";

/** A text that nobody guesses: session ids, links, challenges. */
export function randomToken(): string {
  return randomBytes(32).toString("base64url");
}

export type PasswordHash = { salt: Buffer; hash: Buffer };

export function hashPassword(password: string): PasswordHash {
  const salt = randomBytes(16);
  return { salt, hash: hashWith(salt, password) };
}

/** At a sixteenth of the usual cost: no hash outlives this process, and tests sign people in thousands of times. */
const hashWith = (salt: Buffer, password: string) => scryptSync(password, salt, 32, { cost: 1024 });

const NOBODYS = hashPassword(randomToken());

/** Nothing matches what was never chosen, and that takes as long to tell: the time says nothing about who exists. */
export function matchesPassword(known: PasswordHash | undefined, password: string): boolean {
  const { salt, hash } = known ?? NOBODYS;
  return timingSafeEqual(hash, hashWith(salt, password)) && known !== undefined;
}

const ATTEMPTS = 5;
const VALID_FOR = 10 * 60_000;

/** How often wrong codes may still be typed; each attempt comes back after the time that a code is valid for. */
export class Attempts {
  #failed: number[] = [];

  get left(): number {
    this.#failed = this.#failed.filter((at) => Date.now() - at < VALID_FOR);
    return ATTEMPTS - this.#failed.length;
  }

  fail(): void {
    if (this.left > 0) this.#failed.push(Date.now());
  }
}

/** Six digits that reach a person by another way. */
export class OneTimeCode {
  readonly digits = String(randomInt(1_000_000)).padStart(6, "0");
  readonly #validUntil = Date.now() + VALID_FOR;

  /** Codes that share their attempts give no more guesses together than one of them. */
  constructor(readonly attempts = new Attempts()) {}

  /** A wrong code costs an attempt; without any left the right one is refused, too. */
  accepts(digits: string): boolean {
    if (this.attempts.left > 0 && digits === this.digits && Date.now() < this.#validUntil) return true;
    this.attempts.fail();
    return false;
  }
}
