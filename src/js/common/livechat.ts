import { liveChat } from "../platform/liveChat";
import { LIVE_CHAT } from "./utils/server/settings";

/** With the patient's NHS number. A misspelt one opens no patient, but stands on the sign-in page as long. */
const PATIENT_LINK = /^#(\/|%2F)?(app|emis|systemone|documents)(\/|%2F)/i;

const LOOK_PERIOD = 1000;

/** The chat tells its maker the page's address. */
export function setupLivechat(): void {
  if (!LIVE_CHAT.loaderAddress) return;
  // No event tells when a page changes its address itself.
  if (PATIENT_LINK.test(window.location.hash)) setTimeout(setupLivechat, LOOK_PERIOD);
  else liveChat().load(LIVE_CHAT.loaderAddress, LIVE_CHAT.licence);
}
