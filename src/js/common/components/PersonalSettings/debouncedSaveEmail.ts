import { saveBeforeLeaving } from "../../utils/unsavedWork";

const PAUSE = 1000;

type Save = (isClosing: boolean) => unknown;

let waiting: { timer: ReturnType<typeof setTimeout>; save: Save } | null = null;
let isRegistered = false;

/** Saves when the typing has paused, also if the dialog is closed by then, or as the page goes. */
export function debouncedSaveEmail(save: Save): void {
  if (!isRegistered) saveBeforeLeaving(saveWaitingEmail);
  isRegistered = true;
  dropWaitingEmail();
  waiting = { save, timer: setTimeout(saveWaitingEmail, PAUSE, false) };
}

/** What was typed before a later choice must not undo it. */
export function dropWaitingEmail(): void {
  if (waiting) clearTimeout(waiting.timer);
  waiting = null;
}

async function saveWaitingEmail(isClosing: boolean): Promise<void> {
  const due = waiting;
  dropWaitingEmail();
  await due?.save(isClosing);
}
