/** `isClosing`: the page is about to go, so that nobody can wait for the answer. */
type Save = (isClosing: boolean) => Promise<unknown>;

const savers = new Set<Save>();

/** For whatever is saved a while after it was typed: the session's end and the page's must not come first. */
export function saveBeforeLeaving(save: Save): void {
  if (savers.size === 0) window.addEventListener("pagehide", () => void saveWork(true));
  savers.add(save);
}

/** Nobody is kept from leaving by what could not be saved. */
export async function saveWork(isClosing = false): Promise<void> {
  await Promise.allSettled([...savers].map((save) => save(isClosing)));
}
