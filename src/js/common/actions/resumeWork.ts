import type { DeferredAction } from "../utils/buildActions";

/** For a page in use, once its user is known at last or has opened the lock: its live channel, and what it has missed. */
export async function resumeWork(dispatch: (action: DeferredAction<unknown>) => unknown): Promise<void> {
  for (const createAction of [window.BOOTSTRAPPED_ACTION, window.CATCH_UP_ACTION]) {
    if (createAction) await dispatch(createAction());
  }
}
