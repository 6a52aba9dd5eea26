import type { Wait } from "../reducers/waits";
import type { DeferredAction, Dispatch, GetState, HandlerContext, PlainAction } from "../utils/store/buildActions";
import { UIActions } from "./UIActions";

type Dispatching = Pick<HandlerContext, "dispatch">;

/** `isBehind`: nobody has pressed for what is done here, and nobody waits for it. */
export type Waiter = Dispatching & { isBehind?: boolean };

/** For what a push or a timer begins: `attempt(behind(context), ...)` leaves the page uncovered. */
export function behind<Context extends Dispatching>(context: Context): Context & Waiter {
  return { ...context, isBehind: true };
}

/**
 * The same for whole actions, whatever they dispatch in turn. Who works on the page meanwhile would lose the click or
 * key that the overlay comes between.
 */
export function wholeBehind<Context extends Pick<HandlerContext, "currentState" | "dispatch">>(
  context: Context,
): Context & Waiter {
  const { currentState, dispatch } = context;
  async function dispatchBehind(action: DeferredAction<unknown> | PlainAction | null): Promise<unknown> {
    if (typeof action === "function") return action(dispatchBehind as Dispatch, currentState as GetState);
    return action?.type === UIActions.Keys.Busy ? undefined : dispatch(action);
  }
  return behind({ ...context, dispatch: dispatchBehind as HandlerContext["dispatch"] });
}

/**
 * Shows the busy overlay until the work has ended, however it ends, or lets go of it. It stays for as long as anybody
 * else waits.
 */
export async function whileBusy<Value>(context: Waiter, work: (letGo: () => void) => Promise<Value>): Promise<Value> {
  const letGo = context.isBehind ? () => {} : cover(context);
  try {
    return await work(letGo);
  } finally {
    letGo();
  }
}

/** The same for long work, which the overlay's "Cancel" ends. */
export async function whileCancellable<Value>(
  { dispatch }: Dispatching,
  work: (signal: AbortSignal) => Promise<Value>,
): Promise<Value> {
  const { CancellableBusy, NotBusy } = UIActions.Actions;
  const abort = new AbortController();
  const cancel = (): void => abort.abort();
  dispatch(CancellableBusy(cancel));
  try {
    return await work(abort.signal);
  } finally {
    dispatch(NotBusy(cancel));
  }
}

/** For a page that is about to go. */
export function cover({ dispatch }: Dispatching): () => void {
  const { Busy, NotBusy } = UIActions.Actions;
  const wait: Wait = {};
  dispatch(Busy(wait));
  return () => {
    dispatch(NotBusy(wait));
  };
}

/** Something else takes the screen: whatever the page waited for ends behind it. */
export function uncover({ dispatch }: Dispatching): void {
  dispatch(UIActions.Actions.NotBusy());
}
