import { Attempts } from "../secrets";

const LOCKED_FOR = 15 * 60_000;

/** Closes after too many wrong passwords: for a while the right one opens nothing, either. */
export class PasswordLock {
  readonly #attempts = new Attempts();
  #till: number;

  /** One that is closed without an end waits for somebody to unlock it. */
  constructor(till = 0) {
    this.#till = till;
  }

  get isClosed(): boolean {
    return Date.now() < this.#till;
  }

  /** Also when it is open again by itself. */
  get hasClosed(): boolean {
    return this.#till > 0;
  }

  /** Tells whether this wrong password has closed it. What is tried behind a closed lock doesn't prolong it. */
  fail(): boolean {
    if (this.isClosed) return false;
    this.#attempts.fail();
    if (this.#attempts.left > 0) return false;
    this.#till = Date.now() + LOCKED_FOR;
    return true;
  }
}
