import { trackEvent } from "../../common/mixpanel";
import type { SignInAnswer } from "../../common/records/people/SignInAnswer";
import { isApp } from "../../common/utils/screen/device";
import { analytics } from "../../platform/analytics";
import { goOn } from "./goOn";
import { openRolePage } from "./openRolePage";
import { choiceFor } from "./organisations";

export type SignedIn = Pick<SignInAnswer, "id" | "role" | "lastLoginApp" | "targetUrl">;

/** Analytics events are still on their way when the page closes. */
const HAND_OVER_DELAY = 500;

/** Sends the signed-in user on. The fallback stays on this page, where an organisation can be chosen. */
export function handOverToRolePage(
  { id, role, lastLoginApp, targetUrl }: SignedIn,
  { redirect }: { redirect: string | null },
  fallback?: () => void,
): void {
  analytics().identify(String(id));
  trackEvent("Login");

  setTimeout(() => {
    if (isApp() && role) {
      if (role === "admin") openRolePage(role);
      else if (fallback) fallback();
      else openRolePage(lastLoginApp === "doctor" || lastLoginApp === "specialist" ? lastLoginApp : role);
    } else if (fallback && (!redirect || choiceFor(redirect))) {
      fallback();
    } else {
      console.log("signed in, opening", redirect, targetUrl);
      goOn(redirect || targetUrl || "/");
    }
  }, HAND_OVER_DELAY);
}
