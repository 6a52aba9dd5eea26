import type { HandlerContext } from "../utils/buildActions";
import { UIActions } from "./UIActions";

/** Shows the busy overlay until the work has ended, however it ends. */
export async function whileBusy<Value>(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  work: () => Promise<Value>,
): Promise<Value> {
  const { Busy, NotBusy } = UIActions.Actions;
  dispatch(Busy());
  try {
    return await work();
  } finally {
    dispatch(NotBusy());
  }
}
