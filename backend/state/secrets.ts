import { randomBytes, randomInt, scryptSync, timingSafeEqual } from "node:crypto";

/** A text that nobody guesses: session ids, links, challenges. */
export function randomToken(): string {
  return randomBytes(32).toString("base64url");
}

export type PasswordHash = { salt: Buffer; hash: Buffer };

const HASH_BYTES = 32;

export function hashPassword(password: string): PasswordHash {
  const salt = randomBytes(16);
  return { salt, hash: scryptSync(password, salt, HASH_BYTES) };
}

export function matchesPassword({ salt, hash }: PasswordHash, password: string): boolean {
  return timingSafeEqual(hash, scryptSync(password, salt, HASH_BYTES));
}

const ATTEMPTS = 5;
const VALID_FOR = 10 * 60_000;

/** Six digits that reach a person by another way. */
export class OneTimeCode {
  readonly digits = String(randomInt(1_000_000)).padStart(6, "0");
  attempts = ATTEMPTS;
  readonly #validUntil = Date.now() + VALID_FOR;

  /** A wrong code costs an attempt; without any left the right one is refused, too. */
  accepts(digits: string): boolean {
    if (this.attempts > 0 && digits === this.digits && Date.now() < this.#validUntil) return true;
    this.attempts = Math.max(0, this.attempts - 1);
    return false;
  }
}
