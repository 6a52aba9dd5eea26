import { browserBoxes } from "../../../platform/browserBoxes";
import { isSomebodyAtWork } from "../../components/InactivityMonitoringGrid/useActivity";
import { isSending } from "../server/http";
import { lastPressAt } from "../session/lastPress";
import { saveWork } from "../typing/unsavedWork";
import { reloadPage } from "./openPage";

/** The application's own dialogs may be among what is lost. */
const QUESTION =
  "Vornalix has been updated, and this page has to be loaded again. Load it now?\n\n" +
  "If you are in a call, choose Cancel, and load the page again after the call.";

const PAUSE = 3000;

let isTold = false;

/**
 * After an update of the service its scripts have other names: a page that was left open can't fetch those it hasn't
 * needed yet. It says so once.
 */
export function tellLostScripts(): void {
  window.addEventListener("vite:preloadError", async ({ payload }) => {
    if (isTold || !(await isGone(payload)) || isTold) return;
    isTold = true;
    do {
      // Who has just pressed something first reads what has become of it.
      do await new Promise((resolve) => setTimeout(resolve, PAUSE));
      while (isSending() || isInterrupting());
      await saveWork();
    } while (isInterrupting());
    if (browserBoxes().confirm(QUESTION)) reloadPage();
  });
}

/** The question holds the whole page: it would cut short a sentence, typed or spoken. */
const isInterrupting = (): boolean => isSomebodyAtWork() || performance.now() - lastPressAt() < PAUSE;

/** Without a network, or with a fault in the script itself, loading the page again would help nobody. */
async function isGone({ message }: Error): Promise<boolean> {
  // Some browsers don't name the script. Those that the page began with have other names by then, too.
  const [address] = /\S+\.(js|css)\b/.exec(message) ?? [
    document.querySelector<HTMLScriptElement>('script[type="module"][src]')?.src,
  ];
  if (!address) return false;
  return fetch(address, { method: "HEAD", cache: "no-store" }).then(
    ({ status }) => status === 404,
    () => false,
  );
}
