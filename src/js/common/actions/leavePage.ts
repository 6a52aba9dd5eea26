import type { HandlerContext } from "../utils/buildActions";
import { mayLeavePage, saveWork } from "../utils/unsavedWork";
import { whileBusy } from "./whileBusy";

/** Before the session ends, or changes its organisation: what is saved now needs no question. */
export async function isFreeToGo(context: Pick<HandlerContext, "dispatch">): Promise<boolean> {
  await whileBusy(context, () => saveWork());
  return mayLeavePage();
}
