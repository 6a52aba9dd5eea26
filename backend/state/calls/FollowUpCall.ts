import type { FollowupCallStatus } from "../../../src/js/common/records/cases/CaseRecord";
import type { Entry } from "../journal";

const PICKED_UP: Partial<Record<FollowupCallStatus, FollowupCallStatus>> = {
  DIALING: "DIALING_CALLER",
  DIALING_CALLER: "CONNECTED",
};

const UNANSWERED: Partial<Record<FollowupCallStatus, FollowupCallStatus>> = {
  DIALING: "CANCELLED",
  DIALING_CALLER: "TERMINATED",
};

/** A call to the referrer after the first one. The specialist's own telephone rings first, then the referrer's. */
export class FollowUpCall {
  /** Only to tell which of several came later. */
  readonly begun = performance.now();
  status: FollowupCallStatus = "DIALING";
  /** By whoever was rung last. */
  answered?: Entry;

  /** Ringing, or people talk. */
  get isUnderway(): boolean {
    return this.status in PICKED_UP || this.status === "CONNECTED";
  }

  /** Whoever is rung at the moment. */
  pickUp(): boolean {
    return this.#become(PICKED_UP[this.status]);
  }

  leave(): boolean {
    return this.#become(UNANSWERED[this.status]);
  }

  end(): boolean {
    return this.#become(this.status === "CONNECTED" ? "COMPLETED" : undefined);
  }

  #become(next: FollowupCallStatus | undefined): boolean {
    if (!next) return false;
    this.status = next;
    return true;
  }
}
