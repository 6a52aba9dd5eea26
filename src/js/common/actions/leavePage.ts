import { lossesInOtherTabs } from "../utils/session/otherTabs";
import type { HandlerContext } from "../utils/store/buildActions";
import { mayLeavePage, saveWork } from "../utils/typing/unsavedWork";
import { whileBusy } from "./whileBusy";

/** Before the session ends, or changes its organisation: what is saved now needs no question. */
export async function isFreeToGo(context: Pick<HandlerContext, "dispatch">): Promise<boolean> {
  await whileBusy(context, () => saveWork());
  return mayLeavePage();
}

/** Signing out ends what is written in the other tabs, too. */
export async function isFreeToSignOut(context: Pick<HandlerContext, "dispatch">): Promise<boolean> {
  const elsewhere = await whileBusy(context, async () => {
    await saveWork();
    return lossesInOtherTabs();
  });
  return mayLeavePage(elsewhere);
}
