import { browserBoxes } from "../../../platform/browserBoxes";
import { isSomebodyAtWork } from "../../components/InactivityMonitoringGrid/useActivity";
import { isSending } from "../server/http";
import { lastPressAt } from "../session/lastPress";
import { saveWork } from "../typing/unsavedWork";
import { reloadPage } from "./openPage";

const PAUSE = 3000;

const UPDATED = "Vornalix has been updated";

const pause = (): Promise<unknown> => new Promise((resolve) => setTimeout(resolve, PAUSE));

/** The application's own dialogs may be among what is lost. */
const questionAfter = (reason: string): string =>
  `${reason}, and this page has to be loaded again. Load it now?\n\n` +
  "If you are in a call, choose Cancel, and load the page again after the call.";

/**
 * After an update of the service its scripts have other names: a page that was left open can't fetch those it hasn't
 * needed yet. Some browsers also never fetch a script again that has failed once. The page tells of each once.
 */
export function tellLostScripts(): void {
  const told = new Set<string>();
  window.addEventListener("vite:preloadError", async ({ payload }) => {
    if (told.has(UPDATED)) return;
    // Who has just pressed something first reads what has become of it, and a gap in the network may be over by then.
    await pause();
    const reason = await reasonToLoadAgain(payload).catch(() => undefined);
    if (!reason || told.has(reason)) return;
    told.add(reason);
    do {
      while (isSending() || isInterrupting()) await pause();
      await saveWork();
    } while (isInterrupting());
    if (browserBoxes().confirm(questionAfter(reason))) reloadPage();
  });
}

/**
 * The question holds the whole page: it would cut short a sentence, typed or spoken. In a hidden tab some browsers answer
 * it themselves, unseen.
 */
const isInterrupting = (): boolean =>
  document.hidden || isSomebodyAtWork() || performance.now() - lastPressAt() < PAUSE;

/** Without a network, or with a fault in the script itself, loading the page again would help nobody. */
async function reasonToLoadAgain({ message }: Error): Promise<string | undefined> {
  // Some browsers don't name the script. Those that the page began with have other names by then, too.
  const [address] = /\S+\.(js|css)\b/.exec(message) ?? [
    document.querySelector<HTMLScriptElement>('script[type="module"][src]')?.src,
  ];
  if (!address) return undefined;
  const answer = await fetch(address, { cache: "no-cache" });
  if (answer.status === 404) return UPDATED;
  // Once it is in the browser's cache, only a browser that remembers the failure still refuses it.
  await answer.blob();
  // Style sheets are always fetched again.
  if (!answer.ok || address.endsWith(".css")) return undefined;
  return import(/* @vite-ignore */ address).then(
    () => undefined,
    () => "A part of Vornalix could not be fetched",
  );
}
