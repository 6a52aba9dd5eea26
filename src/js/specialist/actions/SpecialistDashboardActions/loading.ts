import { reportFailure } from "../../../common/actions/attempt";
import { failureOf } from "../../../common/utils/http";

type Repetition = { statuses: number[]; pause: number; requests: number };

/** For what the page cannot do without. */
export const PERSISTENTLY: Repetition = { statuses: [409, 500], pause: 5000, requests: 20 };

/** The server is still at work on something that stands in the way. */
export const PAST_CONFLICTS: Repetition = { statuses: [409], pause: 500, requests: Number.POSITIVE_INFINITY };

/** Settles with the first answer or failure, so that nobody waits longer; further requests go on behind the page. */
export async function repeating(load: () => Promise<void>, repetition: Repetition): Promise<void> {
  const { statuses, pause, requests } = repetition;
  try {
    await load();
  } catch (error) {
    if (requests > 1 && statuses.includes(failureOf(error).status)) {
      setTimeout(() => repeating(load, { ...repetition, requests: requests - 1 }), pause);
    } else {
      reportFailure(error);
    }
  }
}
