import { createHash } from "node:crypto";
import { PasswordLock } from "./PasswordLock";

/** To have one of them forgotten takes as many tries, each with the cost of a password's hash. */
const MOST_NAMES = 100_000;

/** Names that nobody has lock like any other: a lock is not to tell who has an account. */
export class UnknownNames {
  readonly #locks = new Map<string, PasswordLock>();

  constructor(private readonly most = MOST_NAMES) {}

  /** However many names are tried, only the latest are kept. */
  lockOf(username: string): PasswordLock {
    // What was typed may be long, or a password in the wrong field.
    const name = createHash("sha256").update(username.trim().toLowerCase()).digest("base64");
    const lock = this.#locks.get(name) ?? new PasswordLock();
    this.#locks.delete(name);
    this.#locks.set(name, lock);
    const [oldest = name] = this.#locks.keys();
    if (this.#locks.size > this.most) this.#locks.delete(oldest);
    return lock;
  }
}
