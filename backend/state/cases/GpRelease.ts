/** For how long a GP system is at work on a report. */
const WRITING_TIME = 5000;

/** A report's way into the patient's record in one of the practice's own systems. */
export class GpRelease {
  #released?: number;
  /** Of the next attempt. */
  writingTime = WRITING_TIME;
  /** The next attempt leads nowhere. */
  isStuck = false;

  get isApproved(): boolean {
    return this.#released !== undefined;
  }

  get syncStatus(): "NotSynced" | "Synced" | "Parked" | undefined {
    if (this.#released === undefined) return undefined;
    if (Date.now() - this.#released < this.writingTime) return "NotSynced";
    return this.isStuck ? "Parked" : "Synced";
  }

  approve(at: number): void {
    this.#released ??= at;
  }

  retry(at: number): boolean {
    if (this.syncStatus !== "Parked") return false;
    this.isStuck = false;
    this.#released = at;
    return true;
  }
}
