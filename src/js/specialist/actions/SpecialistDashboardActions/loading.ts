import { reportFailure } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { HandlerContext } from "../../../common/utils/buildActions";
import { failureOf } from "../../../common/utils/http";

let loads = 0;

/** Parts of the dashboard load side by side under one overlay, which ends with the last of them. */
export async function underOverlay(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  load: () => Promise<unknown>,
): Promise<void> {
  const { Busy, NotBusy } = UIActions.Actions;
  loads += 1;
  dispatch(Busy());
  try {
    await load();
  } finally {
    loads -= 1;
    if (loads === 0) dispatch(NotBusy());
  }
}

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
