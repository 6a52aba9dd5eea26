import type { HandlerContext } from "../utils/buildActions";
import { whileBusy } from "./whileBusy";

/** Work that may fail without a message: nothing comes back then, and the console knows why. */
export async function attempt<Value>(
  context: Pick<HandlerContext, "dispatch">,
  work: () => Promise<Value>,
): Promise<Value | undefined> {
  try {
    return await whileBusy(context, work);
  } catch (error) {
    reportFailure(error);
    return undefined;
  }
}

/** Never the error as a whole: it holds the request, and with it codes and passwords. */
export function reportFailure(error: unknown): void {
  console.error(error instanceof Error ? error.stack : error);
}
