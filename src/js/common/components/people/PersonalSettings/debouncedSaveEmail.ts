import { autosaveAfter } from "../../../utils/typing/autosave";
import { holdWork, type UnsavedWork } from "../../../utils/typing/unsavedWork";

type Save = (isClosing: boolean) => unknown;

const autosave = autosaveAfter(1000);

let waiting: Save | null = null;

/** Saves when the typing has paused, or its dialog is closed, or as the page goes. */
export function debouncedSaveEmail(save: Save): void {
  holdWork(unsavedEmail);
  waiting = save;
  autosave.saveSoon(() => saveWaitingEmail(false));
}

/** What was typed before a later choice must not undo it. */
export function dropWaitingEmail(): void {
  autosave.drop();
  waiting = null;
}

async function saveWaitingEmail(isClosing: boolean): Promise<boolean> {
  const due = waiting;
  dropWaitingEmail();
  await due?.(isClosing);
  return true;
}

function unsavedEmail(): UnsavedWork[] {
  return waiting ? [{ name: "setting groupInbox", save: saveWaitingEmail }] : [];
}
