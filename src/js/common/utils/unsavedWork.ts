import { isSomebodyElses } from "./sharedSession";

/** `isClosing`: the page is about to go, so that nobody can wait for the answer. */
type Save = (isClosing: boolean) => Promise<unknown>;

const PATIENCE = 8000;

/** By what saves it: whether there is work that would be lost with the page. */
const savers = new Map<Save, () => boolean>();

/** For whatever is saved a while after it was typed: the session's end and the page's must not come first. */
export function saveBeforeLeaving(save: Save, needsPage = () => false): void {
  if (savers.size === 0) {
    window.addEventListener("pagehide", () => void saveWork(true));
    window.addEventListener("beforeunload", holdPage);
  }
  savers.set(save, needsPage);
}

/** Nobody is kept from leaving by what could not be saved, nor for long by a server that does not answer. */
export async function saveWork(isClosing = false): Promise<void> {
  const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE));
  await Promise.race([patience, Promise.allSettled([...savers.keys()].map((save) => save(isClosing)))]);
}

/** The browser asks whether to leave, and meanwhile the work is saved. Without the session it can't be. */
function holdPage(event: Event): void {
  const isOver = window.alreadyLoggedOut || isSomebodyElses();
  if (isOver || ![...savers.values()].some((needsPage) => needsPage())) return;
  event.preventDefault();
  void saveWork();
}
